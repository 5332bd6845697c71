import { ButtonPrimary, type ButtonProps } from '#design/Button';
import { displayDateWithPrefixedTime } from '#design/datetime';
import { HoverTooltip } from '#design/Tooltip';
import type { Attempt } from '#shared/libs/attempt';
import { canAssumeNow } from '../../services/accessRequests/durationTexts';

interface AssumeButtonProps extends Pick<ButtonProps, 'size'> {
  /** Before this time the access can't be assumed. */
  assumeStartTime: Date | undefined;
  isAssumed: boolean;
  attempt: Attempt<unknown>;
  onAssume(): void;
}

/** Takes up the access of an approved request. */
export function AssumeButton({ assumeStartTime, isAssumed, attempt, onAssume, size }: AssumeButtonProps) {
  if (assumeStartTime && !canAssumeNow(assumeStartTime)) {
    const start = displayDateWithPrefixedTime(assumeStartTime);
    return (
      <HoverTooltip tipContent={`Access is not available until the approved time of ${start}`}>
        <ButtonPrimary size={size} disabled>
          Assume Roles
        </ButtonPrimary>
      </HoverTooltip>
    );
  }
  return (
    <ButtonPrimary size={size} disabled={isAssumed || attempt.status === 'processing'} onClick={onAssume}>
      {isAssumed ? 'Assumed' : 'Assume Roles'}
    </ButtonPrimary>
  );
}
