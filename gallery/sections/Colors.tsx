import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Text } from '#design/Text';
import type { theme } from '#design/theme';
import { Example } from '../Example';
import { colorPaths, Strip, Swatches } from '../Swatch';
import type { Section } from '../section';

export const section: Section = {
  title: 'Colours',
  group: 'Foundations',
  Component: () => (
    <>
      <Example title="Levels" note="The higher something lies, the lighter it is.">
        <Levels levels={colorPaths('levels')} />
      </Example>
      <Example title="Text">
        <TextColors />
      </Example>
      <Example
        title="Interactive"
        note="At rest, under the pointer and pressed. The solid colours are for what must stand out, the tonal ones lie over any level."
      >
        <Interactive />
      </Example>
      <Example title="Data visualisation" note="Three tiers of seven hues, distinguishable in both modes.">
        <DataVisualisation />
      </Example>
      <Example title="Terminal" bg="terminal.background">
        <Terminal />
        <Swatches
          paths={colorPaths('terminal').filter((path) => /cursor|selection|search/i.test(path))}
          under="terminal."
        />
      </Example>
      <Example title="Status">
        <Status />
      </Example>
      <Example title="Single roles">
        <Swatches paths={singleRoles.flatMap(colorPaths)} />
      </Example>
      {roleGroups.map((group) => (
        <Example key={group} title={group}>
          <Swatches paths={colorPaths(group)} under={`${group}.`} />
        </Example>
      ))}
    </>
  ),
};

type ColorGroup = keyof typeof theme.colors;

/** The levels as they lie on each other in a window. */
function Levels({ levels }: { levels: string[] }) {
  const [lowest, ...above] = levels;
  if (!lowest) return null;
  return (
    <Box
      flex={1}
      p={3}
      mt={2}
      bg={lowest}
      border={1}
      borderColor="interactive.tonal.neutral.0"
      borderRadius={3}
    >
      <Text typography="body3">{lowest}</Text>
      <Levels levels={above} />
    </Box>
  );
}

function TextColors() {
  return colorPaths('text').map((path) => (
    <Box key={path} p={2} bg={path === 'text.primaryInverse' ? 'brand' : undefined} borderRadius={2}>
      <Text typography="body1" color={path}>
        {path}
      </Text>
    </Box>
  ));
}

function Interactive() {
  const intents = ['primary', 'success', 'accent', 'danger', 'alert'];
  return (
    <>
      {intents.map((intent) => (
        <Strip
          key={intent}
          name={`solid.${intent}`}
          paths={['default', 'hover', 'active'].map((state) => `interactive.solid.${intent}.${state}`)}
        />
      ))}
      {['primary', 'success', 'informational', 'danger', 'alert', 'neutral'].map((intent) => (
        <Strip
          key={intent}
          name={`tonal.${intent}`}
          paths={[0, 1, 2].map((strength) => `interactive.tonal.${intent}.${strength}`)}
        />
      ))}
    </>
  );
}

const hues = ['purple', 'wednesdays', 'picton', 'sunflower', 'caribbean', 'abbey', 'cyan'];

/** A chart, since that is what these colours are for. */
function DataVisualisation() {
  return hues.map((hue, i) => (
    <Box key={hue} flex={1} minWidth={56}>
      <Flex height={112} gap={1} alignItems="flex-end">
        {['primary', 'secondary', 'tertiary'].map((tier, j) => (
          <Box
            key={tier}
            flex={1}
            height={`${100 - ((i * 3 + j * 5) % 9) * 8}%`}
            bg={`dataVisualisation.${tier}.${hue}`}
            borderRadius={1}
            title={`dataVisualisation.${tier}.${hue}`}
          />
        ))}
      </Flex>
      <Text typography="body4" textAlign="center" mt={1}>
        {hue}
      </Text>
    </Box>
  ));
}

function Terminal() {
  const ansi = ['black', 'red', 'green', 'yellow', 'blue', 'magenta', 'cyan', 'white'];
  const bright = ansi.map((name) => `bright${name[0]?.toUpperCase()}${name.slice(1)}`);
  return (
    <Box width="100%" fontSize={1}>
      <Text mono color="terminal.foreground" fontSize={1} whiteSpace="pre">
        <Text as="span" color="terminal.green">
          alice@bastion
        </Text>
        :
        <Text as="span" color="terminal.blue">
          ~/services
        </Text>
        $ ls
      </Text>
      {[ansi, bright].map((row) => (
        <Flex key={row[0]} mt={2} gap={3} flexWrap="wrap">
          {row.map((name) => (
            <Text key={name} mono color={`terminal.${name}`} fontSize={1}>
              {name}
            </Text>
          ))}
        </Flex>
      ))}
    </Box>
  );
}

const states = ['main', 'hover', 'active'];

function Status() {
  return ['error', 'success', 'warning', 'accent'].map((status) => (
    <Strip key={status} name={status} paths={states.map((state) => `${status}.${state}`)} />
  ));
}

const singleRoles: ColorGroup[] = [
  'brand',
  'link',
  'progressBarColor',
  'highlightedNavigationItem',
  'notice',
  'action',
  'tooltip',
];

const roleGroups: ColorGroup[] = [
  'spotBackground',
  'buttons',
  'editor',
  'sessionRecording',
  'sessionRecordingTimeline',
];
