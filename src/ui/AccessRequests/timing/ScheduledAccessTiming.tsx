import type { ReactNode } from 'react';
import {
  dateMediumFormat,
  dateTimeShortFormat,
  formatTimeZoneAbbreviation,
  formatTimeZoneOffset,
} from '#design/datetime';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import {
  type DurationOption,
  makeAccessEndOption,
} from '../../services/accessRequests/checkout/durationOptions';
import { getFormattedDurationTxt } from '../../services/accessRequests/durationTexts';
import { AccessDurationRequest } from './AccessDurationRequest';
import { DateControl } from './DateControl';
import {
  getDefaultScheduledStartTimeOption,
  getPreferredTimeOption,
  getScheduledEndTimeOptions,
  getScheduledStartLimit,
  getScheduledStartTimeOptions,
} from './startTimeOptions';
import { TimeControl } from './TimeControl';

const Grid = styledWith('div')({
  display: 'grid',
  gridTemplateColumns: 'minmax(0, 3fr) minmax(0, 2fr)',
  gap: theme.space[2],
});

interface ScheduledAccessTimingProps {
  /** Absent when the access starts with its approval. */
  start: Date | undefined;
  /** The longest access that can be requested, in milliseconds. */
  maxAllowedDuration: number;
  durationOptions: DurationOption[];
  selectedAccessEnd: DurationOption;
  onStartChange(start: Date | undefined): void;
  onAccessEndChange(accessEnd: DurationOption): void;
}

/** Chooses the window of time in which the access is granted. */
export function ScheduledAccessTiming({
  start,
  maxAllowedDuration,
  durationOptions,
  selectedAccessEnd,
  onStartChange,
  onAccessEndChange,
}: ScheduledAccessTimingProps) {
  const now = new Date();
  const end = new Date(selectedAccessEnd.value);
  const startDate = (
    <DateControl
      label="Access starts"
      value={start ? dateMediumFormat(start) : 'Immediately on Approval'}
      selected={start}
      minimum={now}
      maximum={getScheduledStartLimit(now)}
      onSelect={(day) => {
        const option = start
          ? getPreferredTimeOption(start, getScheduledStartTimeOptions(day, now))
          : getDefaultScheduledStartTimeOption(day, now);
        if (option) onStartChange(option.value);
      }}
      onImmediate={() => onStartChange(undefined)}
    />
  );

  if (!start) {
    return (
      <>
        <Grid>
          {startDate}
          <AccessDurationRequest
            maxDuration={selectedAccessEnd}
            onMaxDurationChange={onAccessEndChange}
            maxDurationOptions={durationOptions}
          />
        </Grid>
        <Summary>
          Access will end on <b>{dateMediumFormat(end)}</b> at <b>{dateTimeShortFormat(end)}</b>{' '}
          {formatTimeZoneAbbreviation(end)}
        </Summary>
      </>
    );
  }

  const changeEnd = (next: Date) => onAccessEndChange(makeAccessEndOption(start, next.getTime()));
  const getEndOptions = (day: Date) => getScheduledEndTimeOptions(day, start, maxAllowedDuration);
  return (
    <>
      <Grid>
        {startDate}
        <TimeControl
          label={`Start time (${formatTimeZoneOffset(start)})`}
          value={start}
          options={getScheduledStartTimeOptions(start, now)}
          onChange={({ value }) => onStartChange(value)}
        />
        <DateControl
          label="Access ends"
          value={dateMediumFormat(end)}
          selected={end}
          minimum={start}
          maximum={new Date(start.getTime() + maxAllowedDuration)}
          onSelect={(day) => {
            const option = getPreferredTimeOption(end, getEndOptions(day));
            if (option) changeEnd(option.value);
          }}
        />
        <TimeControl
          label={`End time (${formatTimeZoneOffset(end)})`}
          value={end}
          options={getEndOptions(end)}
          onChange={({ value }) => changeEnd(value)}
          durationFrom={start}
        />
      </Grid>
      <Summary>
        Access duration: <b>{getFormattedDurationTxt({ start, end })}</b>
      </Summary>
    </>
  );
}

function Summary({ children }: { children: ReactNode }) {
  return (
    <Text typography="body3" color="text.muted" mt={2}>
      {children}
    </Text>
  );
}
