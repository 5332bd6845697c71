// Makes the icon modules and the logo files below gen/icons from the tables in design/artwork.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { glyphs, statusIcons, viewBoxes } from '../design/artwork/glyphs.mjs';
import { letters } from '../design/artwork/letters.mjs';
import { logos } from '../design/artwork/logos.mjs';
import { projectDir } from './steps.mjs';
import { placeOutline } from './svgOutline.mjs';

const require = createRequire(import.meta.url);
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

function phosphorOutline({ name, weight }) {
  const file = weight === 'regular' ? name : `${name}-${weight}`;
  return outlineOf(`@phosphor-icons/core/assets/${weight}/${file}.svg`);
}

function simpleIconsOutline({ slug }) {
  return outlineOf(`simple-icons/icons/${slug}.svg`);
}

/** The outline of an installed drawing; where it has several paths, they become one. */
function outlineOf(file) {
  const paths = readFileSync(require.resolve(file), 'utf8').matchAll(/<path d="([^"]+)"\/>/g);
  const outline = [...paths].map(([, data]) => data).join('');
  if (outline === '') throw new Error(`${file} holds no outline.`);
  return outline;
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

function logoDrawing(logo, color) {
  switch (logo.from) {
    case 'simple-icons':
      return svg(logo.viewBox, `<path fill="${color}" d="${simpleIconsOutline(logo)}"/>`);
    case 'phosphor':
      return svg(
        '24 24 208 208',
        `<path fill="${color}" d="${phosphorOutline({ ...logo, weight: 'fill' })}"/>`,
      );
    case 'tile': {
      const outline = phosphorOutline({ ...logo, weight: 'fill' });
      const place = 'translate(4 4) scale(.0625)';
      return tile(color, `<path fill="${inkOn(color)}" transform="${place}" d="${outline}"/>`);
    }
    case 'monogram': {
      const stroke = `fill="none" stroke="${inkOn(color)}" stroke-width="2.4"`;
      const ends = 'stroke-linecap="round" stroke-linejoin="round"';
      return tile(color, `<path ${stroke} ${ends} transform="translate(7 6)" d="${letters[logo.letter]}"/>`);
    }
    case 'squares': {
      const corners = ['M0,0', 'M12.6,0', 'M0,12.6', 'M12.6,12.6'];
      const squares = corners.map(
        (corner, i) => `<path fill="${logo.colors[i]}" d="${corner}h11.4v11.4h-11.4Z"/>`,
      );
      return svg('0 0 24 24', squares.join(''));
    }
    default:
      throw new Error(`There is no kind of logo named "${logo.from}".`);
  }
}

function tile(color, content) {
  return svg('0 0 24 24', `<rect width="24" height="24" rx="5.5" fill="${color}"/>${content}`);
}

function svg(viewBox, content) {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}">${content}</svg>\n`;
}

/** White, or a dark ink on a tile too light for white. */
function inkOn(color) {
  const [red, green, blue] = [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16));
  const brightness = (0.299 * red + 0.587 * green + 0.114 * blue) / 255;
  return brightness > 0.63 ? '#14172B' : '#FFFFFF';
}
