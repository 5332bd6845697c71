// Makes the stylesheet of the theme. It is the same at every start, so the page needn't work it out.
import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { importSource } from './importSource.mjs';
import { projectDir } from './steps.mjs';

/** Writes what the theme's providers would add to the page: the reset, the base style and the tokens' variables. */
export async function generateThemeStyle() {
  const { styleElements } = await importSource(`
    import { Global } from '@emotion/react';
    import { ChakraProvider } from '@chakra-ui/react';
    import { createElement } from 'react';
    import { renderToStaticMarkup } from 'react-dom/server.edge';
    import { themeSystem } from './design/src/system/themeSystem';
    import { globalStyle } from './design/src/theme/globalStyle';
    const page = createElement(Global, { styles: globalStyle });
    export const styleElements = renderToStaticMarkup(createElement(ChakraProvider, { value: themeSystem }, page));
  `);
  writeFileSync(path.join(projectDir, 'gen/theme.css'), styleElements.replace(/<\/?style[^>]*>/g, '\n'));
}
