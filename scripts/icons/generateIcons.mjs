// Makes the icon modules and the logo files below gen/icons from the tables in design/artwork.
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { glyphs, statusIcons, viewBoxes } from '../../design/artwork/glyphs.mjs';
import { logos } from '../../design/artwork/logos.mjs';
import { projectDir } from '../steps.mjs';
import { phosphorOutline, simpleIconsOutline } from './installedOutlines.mjs';
import { logoDrawing } from './logoDrawing.mjs';
import { placeOutline } from './svgOutline.mjs';

const outDir = path.join(projectDir, 'gen/icons');

export function generateIcons() {
  rmSync(outDir, { recursive: true, force: true });
  mkdirSync(path.join(outDir, 'logos'), { recursive: true });
  writeFileSync(path.join(outDir, 'glyphs.tsx'), glyphModule());
  writeFileSync(path.join(outDir, 'statusIcons.ts'), statusIconModule());

  const files = Object.entries(logos).flatMap(([name, logo]) => logoFiles(name, logo));
  for (const [name, drawing] of files) writeFileSync(path.join(outDir, 'logos', `${name}.svg`), drawing);
  writeFileSync(path.join(outDir, 'logos.ts'), logoModule(files.map(([name]) => name)));
}

function glyphModule() {
  const components = Object.entries(glyphs).map(([name, drawings]) =>
    glyphComponent(name, [drawings].flat()),
  );
  return [`import { type GlyphProps, Icon } from '#design/Icon/Icon';`, ...components].join('\n\n');
}

function glyphComponent(name, drawings) {
  const className = `icon icon-${name.toLowerCase()}`;
  const viewBox = viewBoxes[name] ?? '0 0 24 24';
  const paths = drawings.map((drawing) => `      <path d="${glyphOutline(drawing)}" />\n`);
  return `export function ${name}({ size = 'large', ...props }: GlyphProps) {
  return (
    <Icon size={size} className="${className}" viewBox="${viewBox}" {...props}>
${paths.join('')}    </Icon>
  );
}`;
}

function statusIconModule() {
  const components = Object.entries(statusIcons).map(
    ([name, glyph]) =>
      `export const ${name} = createIcon({ displayName: '${name}', d: '${glyphOutline(glyphs[glyph])}' });`,
  );
  return [`import { createIcon } from '@chakra-ui/react';`, ...components].join('\n\n');
}

/** The outline of a drawing on the glyphs' grid of 24 units. */
function glyphOutline(drawing) {
  const scale = 24 / 256;
  switch (drawing.from) {
    case 'phosphor':
      return placeOutline(phosphorOutline(drawing), { scale });
    case 'drawn':
      return placeOutline(drawing.outline, { scale });
    case 'simple-icons':
      return placeOutline(simpleIconsOutline(drawing), drawing.place);
    default:
      throw new Error(`There is no source of drawings named "${drawing.from}".`);
  }
}

/** A module with the address of each logo file, which stays a file of its own however small it is. */
function logoModule(names) {
  const urls = names.map(
    (name) => `  '${name}': new URL('./logos/${name}.svg?no-inline', import.meta.url).href,\n`,
  );
  return `export const logos = {\n${urls.join('')}};\n`;
}

function logoFiles(name, logo) {
  const { light, dark } = logo.color ?? {};
  if (!light) return [[name, logoDrawing(logo, logo.color)]];
  return [
    [`${name}-light`, logoDrawing(logo, light)],
    [`${name}-dark`, logoDrawing(logo, dark)],
  ];
}
