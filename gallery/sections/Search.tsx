import { useState } from 'react';
import { Text } from '#design/Text';
import { AdvancedSearchToggle } from '#shared/components/AdvancedSearchToggle';
import { Highlight } from '#shared/components/Highlight';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Search',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example title="Matches in a text">
        <Text>
          <Highlight text="payments-DB-1.north.example" keywords={['db', 'north.']} />
        </Text>
      </Example>
      <Example title="In the predicate language">
        <AdvancedSwitch />
      </Example>
    </>
  ),
};

function AdvancedSwitch() {
  const [isToggled, setIsToggled] = useState(false);
  return <AdvancedSearchToggle isToggled={isToggled} onToggle={() => setIsToggled(!isToggled)} />;
}
