import { ButtonText } from '#design/Button';
import type { BulkAction, SelectedResource } from './bulkAction';

interface BulkActionsProps {
  actions: BulkAction[];
  getSelectedResources(): SelectedResource[];
}

/** What can be done with all selected resources. */
export function BulkActions({ actions, getSelectedResources }: BulkActionsProps) {
  return actions.map(({ key, text, Icon, disabled, action }) => (
    <ButtonText
      key={key}
      size="small"
      textTransform="none"
      disabled={disabled}
      onClick={() => action(getSelectedResources())}
    >
      <Icon size="small" color="brand" mr={1} />
      {text}
    </ButtonText>
  ));
}
