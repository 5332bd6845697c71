import { colors } from '#design/system/tokens/colors';
import { theme } from '#design/theme';
import { Example } from '../Example';
import { colorPaths, Strip, Swatches } from '../Swatch';
import type { Section } from '../section';

export const section: Section = {
  title: 'Palette',
  group: 'Foundations',
  Component: () => (
    <>
      <Example
        title="Hues"
        note="From 50 to 900, then the four accents. Prefer the roles in the section “Colours”: they follow the colour mode."
      >
        {scales.map((group) => (
          <Strip key={group} name={group} paths={colorPaths(group)} bg={grounds[group]} />
        ))}
      </Example>
      <Example title="Single colours">
        <Swatches paths={single} />
      </Example>
    </>
  ),
};

type PaletteGroup = keyof typeof colors;

const grounds: { [Group in PaletteGroup]?: string } = { whiteAlpha: 'black', blackAlpha: 'white' };

const groups = Object.keys(colors) as PaletteGroup[];
const single = groups.filter((group) => typeof theme.colors[group] === 'string');
const scales = groups.filter((group) => !single.includes(group));
