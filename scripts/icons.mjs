// Makes the icon modules and the logo files below gen/icons from the tables in design/artwork.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { glyphs, viewBoxes } from '../design/artwork/glyphs.mjs';
import { projectDir } from './steps.mjs';

const require = createRequire(import.meta.url);
const outDir = path.join(projectDir, 'gen/icons');

export function generateIcons() {
  mkdirSync(outDir, { recursive: true });
  writeFileSync(path.join(outDir, 'glyphs.tsx'), glyphModule());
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
  const paths = drawings
    .map(toPath)
    .map(({ outline, transform }) => `      <path transform="${transform}" d="${outline}" />\n`);
  return `export function ${name}({ size = 'large', ...props }: GlyphProps) {
  return (
    <Icon size={size} className="${className}" viewBox="${viewBox}" {...props}>
${paths.join('')}    </Icon>
  );
}`;
}

/** An outline and the transform that brings it to the glyphs' grid of 24 units. */
function toPath(drawing) {
  switch (drawing.from) {
    case 'phosphor':
      return { outline: phosphorOutline(drawing), transform: 'scale(.09375)' };
    case 'drawn':
      return { outline: drawing.outline, transform: 'scale(.09375)' };
    case 'simple-icons':
      return { outline: outlineOf(`simple-icons/icons/${drawing.slug}.svg`), transform: drawing.transform };
    default:
      throw new Error(`There is no source of drawings named "${drawing.from}".`);
  }
}

function phosphorOutline({ name, weight }) {
  const file = weight === 'regular' ? name : `${name}-${weight}`;
  return outlineOf(`@phosphor-icons/core/assets/${weight}/${file}.svg`);
}

/** The outline of an installed drawing; both packages draw each picture as a single path. */
function outlineOf(file) {
  const outlines = [...readFileSync(require.resolve(file), 'utf8').matchAll(/<path d="([^"]+)"\/>/g)];
  if (outlines.length !== 1) throw new Error(`${file} holds ${outlines.length} outlines instead of one.`);
  return outlines[0][1];
}
