import { useLayoutEffect } from 'react';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { darkTheme, lightTheme, resolveTheme } from '#design/theme';
import { StaticThemeProvider } from '#design/theme/StaticThemeProvider';
import { Contents } from './Contents';
import { useColorMode } from './colorMode';
import { imitateInteraction } from './InteractionStates';
import { SectionView } from './SectionView';
import { sections } from './section';

const themes = { light: resolveTheme(lightTheme), dark: resolveTheme(darkTheme) };

/** `?only=buttons` in the address shows that section alone. */
const only = new URLSearchParams(window.location.search).get('only');

const content = (
  <Stack as="main" flex={1} minWidth={0} gap={9} alignItems="stretch" px={{ _: 4, 900: 7 }} py={6}>
    {sections
      .filter(({ id }) => !only || id === only)
      .map((section) => (
        <SectionView key={section.id} section={section} />
      ))}
  </Stack>
);

/** Every token, widget and picture of the interface on one page. */
export function Gallery() {
  const [mode, setMode] = useColorMode();
  useLayoutEffect(imitateInteraction, []);
  return (
    <StaticThemeProvider theme={themes[mode]}>
      <Flex alignItems="flex-start">
        {!only && <Contents mode={mode} onModeChange={setMode} />}
        {content}
      </Flex>
    </StaticThemeProvider>
  );
}
