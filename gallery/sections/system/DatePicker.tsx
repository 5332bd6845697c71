import { DatePicker, Portal, parseDate } from '@chakra-ui/react';
import { Calendar } from '#design/Icon';
import { CalendarViews } from '#design/system/components/CalendarViews';
import { XIcon } from '#design/system/components/statusIcons';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Date picker',
  group: 'System components',
  Component: () => (
    <Example title="A range of days, not after 28 March">
      <DatePicker.Root
        selectionMode="range"
        defaultValue={[parseDate('2026-03-10'), parseDate('2026-03-18')]}
        max={parseDate('2026-03-28')}
      >
        <DatePicker.Label>Period</DatePicker.Label>
        <DatePicker.Control>
          <DatePicker.Input index={0} />
          <DatePicker.Input index={1} />
          <DatePicker.Trigger>
            <Calendar />
          </DatePicker.Trigger>
          <DatePicker.ClearTrigger>
            <XIcon />
          </DatePicker.ClearTrigger>
        </DatePicker.Control>
        <Portal>
          <DatePicker.Positioner>
            <DatePicker.Content>
              <CalendarViews />
              <DatePicker.PresetTrigger value="last7Days">Last 7 days</DatePicker.PresetTrigger>
            </DatePicker.Content>
          </DatePicker.Positioner>
        </Portal>
      </DatePicker.Root>
    </Example>
  ),
};
