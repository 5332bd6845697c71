import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { H1 } from '#design/Text';
import { darkTheme, lightTheme, resolveTheme, StaticThemeProvider } from '#design/theme';
import { useColorMode } from './colorMode';
import { Index } from './Index';
import { groups, sectionId, sections } from './section';

const themes = { light: resolveTheme(lightTheme), dark: resolveTheme(darkTheme) };

const ordered = groups.flatMap((group) => sections.filter((section) => section.group === group));

const content = (
  <Stack as="main" flex={1} minWidth={0} gap={9} alignItems="stretch" px={{ _: 4, 900: 7 }} py={6}>
    {ordered.map((section) => (
      <Box as="section" key={sectionId(section)} id={sectionId(section)} maxWidth={1080}>
        <H1 mb={4}>{section.title}</H1>
        <Stack gap={5} alignItems="stretch">
          <section.Component />
        </Stack>
      </Box>
    ))}
  </Stack>
);

/** Every token, widget and picture of the interface on one page. */
export function Gallery() {
  const [mode, setMode] = useColorMode();
  return (
    <StaticThemeProvider theme={themes[mode]}>
      <Flex alignItems="flex-start">
        <Index sections={ordered} mode={mode} onModeChange={setMode} />
        {content}
      </Flex>
    </StaticThemeProvider>
  );
}
