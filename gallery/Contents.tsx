import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';
import { type ColorMode, theme } from '#design/theme';
import { groups, sections } from './section';

const { colors, radii, space, typography } = theme;
const focusRing = { '&:focus-visible': { outline: `2px solid ${colors.brand}`, outlineOffset: 1 } };

const SectionLink = styledWith('a')({
  ...typography.body2,
  ...focusRing,
  padding: `2px ${space[2]}px`,
  borderRadius: radii[2],
  color: colors.text.slightlyMuted,
  textDecoration: 'none',
  '&:hover': { color: colors.text.main, background: colors.interactive.tonal.neutral[0] },
});

const ModeOption = styledWith('button')({
  ...typography.body3,
  ...focusRing,
  flex: 1,
  padding: `${space[1]}px 0`,
  border: 0,
  borderRadius: radii[2],
  background: 'transparent',
  color: colors.text.slightlyMuted,
  cursor: 'pointer',
  '&[aria-pressed=true]': {
    background: colors.levels.popout,
    color: colors.text.main,
    boxShadow: theme.boxShadow[0],
  },
});

interface ContentsProps {
  mode: ColorMode;
  onModeChange(mode: ColorMode): void;
}

/** The table of contents, and the switch of the colour mode. */
export function Contents({ mode, onModeChange }: ContentsProps) {
  return (
    <Stack
      as="nav"
      aria-label="Sections"
      position="sticky"
      top={0}
      height="100vh"
      width={{ _: 200, 900: 256 }}
      flex="none"
      gap={4}
      alignItems="stretch"
      p={{ _: 3, 900: 4 }}
      overflow="auto"
      bg="levels.surface"
    >
      <Box px={2}>
        <Text typography="h2">Varnek Lumio</Text>
        <Text typography="body3" color="text.muted">
          Everything that the interface is made of
        </Text>
      </Box>
      <Flex gap={1} p={1} bg="levels.deep" borderRadius={3}>
        {(['light', 'dark'] as const).map((option) => (
          <ModeOption
            key={option}
            type="button"
            aria-pressed={option === mode}
            onClick={() => onModeChange(option)}
          >
            {option === 'light' ? 'Light' : 'Dark'}
          </ModeOption>
        ))}
      </Flex>
      {groups.map((group) => (
        <Stack key={group} gap={0} alignItems="stretch">
          <Text typography="h4" color="text.muted" px={2} mb={1}>
            {group}
          </Text>
          {sections
            .filter((section) => section.group === group)
            .map(({ id, title }) => (
              <SectionLink key={id} href={`#${id}`}>
                {title}
              </SectionLink>
            ))}
        </Stack>
      ))}
    </Stack>
  );
}
