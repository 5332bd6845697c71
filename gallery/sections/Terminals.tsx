import { DemoTerminal } from '#shared/components/DemoTerminal';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Terminals',
  group: 'Buttons and inputs',
  Component: () => (
    <Example title="An example session" note="It runs nothing.">
      <DemoTerminal
        width={420}
        title="A title that is longer than the window of the terminal, so it is cut"
        text={
          '$ curl https://billing.halden.example\n{"status":"ok","since":"2026-03-01T08:00:00Z","version":"4.2.0"}'
        }
      />
      <DemoTerminal width={200} title="psql" text={'orders=> select 1;'} />
    </Example>
  ),
};
