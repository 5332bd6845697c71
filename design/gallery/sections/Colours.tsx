/*
 * Shows the theme's colours as two examples: the `levels` tree, nested and as swatches, and the
 * `text` tree as sample words. Both are read from `theme`, so a colour added to either tree
 * appears here by itself. The names in `levels` below are the exception, as they are listed by
 * hand.
 */
import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import { Example } from '../Example';
import { Swatch } from '../Swatch';
import type { Section } from '../section';

const { colors } = theme;

/** The paths of all colours of a tree, in its order. */
function pathsOf(tree: object, path: string): string[] {
  // A string ends a branch; any other child is taken for a subtree and walked with its longer
  // path, so `levels` with a string `deep` yields `levels.deep`.
  return Object.entries(tree).flatMap(([key, child]) =>
    typeof child === 'string' ? [`${path}.${key}`] : pathsOf(child, `${path}.${key}`),
  );
}

function Swatches({ of: group }: { of: keyof typeof colors }) {
  const leaf = colors[group];
  // A group may be a single colour rather than a tree; its path is then its own name.
  const paths = typeof leaf === 'string' ? [group] : pathsOf(leaf, group);
  // The name is the path after its first dot: `levels.deep` gives `deep`. Without a dot `indexOf`
  // gives -1, the slice starts at 0 and the whole path stays.
  return paths.map((path) => <Swatch key={path} path={path} name={path.slice(path.indexOf('.') + 1)} />);
}

const levels = ['deep', 'sunken', 'surface', 'elevated', 'popout'] as const;

/** The levels as they lie on each other in a window. */
function Levels() {
  // Builds from the inside out: `popout` comes first with `null` inside it, and each result goes
  // into the next, so `deep` ends as the outermost box.
  return levels.reduceRight<React.ReactNode>(
    (inner, level) => (
      <Box flex={1} p={3} bg={`levels.${level}`} borderRadius={3} minHeight={72}>
        <Text typography="body3" mb={inner ? 2 : 0}>
          {level}
        </Text>
        {inner}
      </Box>
    ),
    null,
  );
}

function Colours() {
  return (
    <>
      <Example title="Levels" note="The further up something lies, the lighter it is in the dark mode.">
        <Levels />
        <Swatches of="levels" />
      </Example>
      <Example title="Text">
        {Object.keys(colors.text).map((name) => (
          <Box key={name} p={2} bg={name === 'primaryInverse' ? 'brand' : undefined} borderRadius={2}>
            <Text typography="body1" color={`text.${name}`}>
              text.{name}
            </Text>
          </Box>
        ))}
      </Example>
    </>
  );
}

export const section: Section = { title: 'Colours', group: 'Foundations', Component: Colours };
