import { ButtonText } from '#design/Button';
import { PushPin } from '#design/Icon';
import { type BulkAction, getSelectedResources } from './bulkAction';
import { PinningSupport } from './pinning';
import type { SharedResource } from './sharedResource';
import { areAllPinned, togglePins, type usePinnedResources } from './usePinnedResources';

interface BulkActionsProps {
  /** Those of the host; pinning comes last. */
  actions: BulkAction[];
  resources: SharedResource[];
  selected: ReadonlySet<string>;
  pins: ReturnType<typeof usePinnedResources>;
}

/** What can be done with all selected resources. */
export function BulkActions({ actions, resources, selected, pins }: BulkActionsProps) {
  const pinAction: BulkAction = {
    key: 'pin',
    text: areAllPinned(pins.pinned, selected) ? 'Unpin Selected' : 'Pin Selected',
    Icon: PushPin,
    disabled: pins.pinningSupport === PinningSupport.Disabled,
    action: () => void pins.update(togglePins(pins.pinned, selected)),
  };
  return [...actions, pinAction].map(({ key, text, Icon, disabled, action }) => (
    <ButtonText
      key={key}
      size="small"
      textTransform="none"
      disabled={disabled}
      onClick={() => action(getSelectedResources(resources, selected))}
    >
      <Icon size="small" color="brand" mr={1} />
      {text}
    </ButtonText>
  ));
}
