import { FieldSelect } from '#shared/components/FieldSelect';
import type { DurationOption } from '../../services/accessRequests/checkout/durationOptions';

interface AccessDurationRequestProps {
  maxDuration: DurationOption | undefined;
  onMaxDurationChange(maxDuration: DurationOption): void;
  maxDurationOptions: DurationOption[];
}

export function AccessDurationRequest({
  maxDuration,
  onMaxDurationChange,
  maxDurationOptions,
}: AccessDurationRequestProps) {
  return (
    <FieldSelect
      mb={0}
      label="Access Duration"
      toolTipContent="How long you would be given elevated privileges. Note that the time it takes to approve this request will be subtracted from the duration you requested."
      options={maxDurationOptions}
      value={maxDuration ?? null}
      onChange={(option) => option && onMaxDurationChange(option)}
    />
  );
}
