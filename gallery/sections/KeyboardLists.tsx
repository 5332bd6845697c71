import { useCallback, useRef, useState } from 'react';
import { Box } from '#design/Box';
import { ButtonBorder } from '#design/Button';
import { Popover } from '#design/Popover';
import { Text } from '#design/Text';
import { FilterableList } from '#shared/components/FilterableList';
import {
  KeyboardArrowsNavigation,
  NullKeyboardArrowsNavigation,
  useKeyboardArrowsNavigationStateUpdate,
} from '#shared/components/KeyboardArrowsNavigation';
import { ListItem } from '#shared/components/ListItem';
import { NavigableListItem } from '#shared/components/NavigableListItem';
import { Example } from '../Example';
import { InteractionStates } from '../InteractionStates';
import type { Section } from '../section';

interface Cluster {
  name: string;
  choose(name: string): void;
}

const names = ['halden', 'halden-lab', 'northlight', 'pinetree', 'pinetree-staging', 'quarry'];

export const section: Section = {
  title: 'Lists by keyboard',
  group: 'Tables and forms',
  Component: () => (
    <>
      <Example
        title="A list below its search field"
        note="The arrow keys move the highlight, Enter chooses the highlighted row, and the focus stays in the field."
      >
        <ClusterChooser />
      </Example>
      <Example title="Rows">
        <Box as="ul" width={260} m={0} p={0}>
          <ListItem isActive>Highlighted</ListItem>
          <InteractionStates>{(state) => <ListItem isActive={false}>{state}</ListItem>}</InteractionStates>
        </Box>
      </Example>
      <Example title="The same rows without navigation by arrow keys">
        <NullKeyboardArrowsNavigation>
          <Box as="ul" width={260} m={0} p={0}>
            {names.slice(0, 2).map((name, index) => (
              <ClusterRow key={name} item={{ name, choose() {} }} index={index} />
            ))}
          </Box>
        </NullKeyboardArrowsNavigation>
      </Example>
    </>
  ),
};

function ClusterChooser() {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [chosen, setChosen] = useState('halden');
  const close = () => setIsOpen(false);
  const choose = useCallback((name: string) => {
    setChosen(name);
    setIsOpen(false);
  }, []);
  return (
    <>
      <ButtonBorder ref={button} onClick={() => setIsOpen(true)}>
        Choose a cluster
      </ButtonBorder>
      <Text id="chosen">{chosen}</Text>
      <Popover
        open={isOpen}
        onClose={close}
        anchorEl={() => button.current}
        anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}
      >
        <Box width={284} p="12px" bg="levels.elevated">
          <KeyboardArrowsNavigation>
            <ClusterList clusters={names.map((name) => ({ name, choose }))} />
          </KeyboardArrowsNavigation>
        </Box>
      </Popover>
    </>
  );
}

function ClusterList({ clusters }: { clusters: Cluster[] }) {
  const { setActiveIndex } = useKeyboardArrowsNavigationStateUpdate();
  return (
    <FilterableList
      items={clusters}
      filterBy="name"
      placeholder="Search clusters"
      Node={ClusterRow}
      onFilterChange={(filter) => setActiveIndex(filter ? 0 : -1)}
    />
  );
}

function ClusterRow({ item: { name, choose }, index }: { item: Cluster; index: number }) {
  const run = useCallback(() => choose(name), [choose, name]);
  return (
    <NavigableListItem index={index} onRun={run}>
      {name}
    </NavigableListItem>
  );
}
