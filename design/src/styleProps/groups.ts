import type { CSSProperties } from 'react';
import { theme } from '../theme';
import * as scales from './scales';
import { type StyleRule, styleFunction } from './styleFunction';

/** A property that sets one CSS property, with the values of a scale when it has one. */
function rule<Name extends keyof CSSProperties>(name: Name): StyleRule<NonNullable<CSSProperties[Name]>>;
function rule<Name extends keyof CSSProperties>(
  name: Name,
  scale: scales.Scale,
): StyleRule<NonNullable<CSSProperties[Name]> | number>;
function rule(name: string, scale?: scales.Scale): StyleRule<string | number> {
  return (style, value) => {
    style[name] = scale?.get(value) ?? value;
  };
}

/** A property that adds a fixed style when it is set. */
function flag(added: CSSProperties): StyleRule<boolean> {
  return (style, isSet) => {
    if (isSet) Object.assign(style, added);
  };
}

const marginRules = {
  m: rule('margin', scales.spaceAndBack),
  margin: rule('margin', scales.spaceAndBack),
  mx: rule('marginInline', scales.spaceAndBack),
  marginX: rule('marginInline', scales.spaceAndBack),
  my: rule('marginBlock', scales.spaceAndBack),
  marginY: rule('marginBlock', scales.spaceAndBack),
  mt: rule('marginTop', scales.spaceAndBack),
  marginTop: rule('marginTop', scales.spaceAndBack),
  mr: rule('marginRight', scales.spaceAndBack),
  marginRight: rule('marginRight', scales.spaceAndBack),
  mb: rule('marginBottom', scales.spaceAndBack),
  marginBottom: rule('marginBottom', scales.spaceAndBack),
  ml: rule('marginLeft', scales.spaceAndBack),
  marginLeft: rule('marginLeft', scales.spaceAndBack),
};

const paddingRules = {
  p: rule('padding', scales.space),
  padding: rule('padding', scales.space),
  px: rule('paddingInline', scales.space),
  paddingX: rule('paddingInline', scales.space),
  py: rule('paddingBlock', scales.space),
  paddingY: rule('paddingBlock', scales.space),
  pt: rule('paddingTop', scales.space),
  paddingTop: rule('paddingTop', scales.space),
  pr: rule('paddingRight', scales.space),
  paddingRight: rule('paddingRight', scales.space),
  pb: rule('paddingBottom', scales.space),
  paddingBottom: rule('paddingBottom', scales.space),
  pl: rule('paddingLeft', scales.space),
  paddingLeft: rule('paddingLeft', scales.space),
};

export const margin = styleFunction(marginRules);
export const padding = styleFunction(paddingRules);
/** Margins and paddings. */
export const space = styleFunction({ ...marginRules, ...paddingRules });

export const gap = styleFunction({ gap: rule('gap', scales.space) });
export const rowGap = styleFunction({ rowGap: rule('rowGap', scales.space) });
export const columnGap = styleFunction({ columnGap: rule('columnGap', scales.space) });

export const size = styleFunction({
  width: rule('width'),
  height: rule('height'),
  minWidth: rule('minWidth'),
  maxWidth: rule('maxWidth'),
  minHeight: rule('minHeight'),
  maxHeight: rule('maxHeight'),
});

export const color = styleFunction({
  color: rule('color', scales.colors),
  bg: rule('backgroundColor', scales.colors),
  backgroundColor: rule('backgroundColor', scales.colors),
  opacity: rule('opacity'),
});

export const font = styleFunction({
  fontSize: rule('fontSize', scales.fontSizes),
  fontWeight: rule('fontWeight', scales.fontWeights),
  fontFamily: rule('fontFamily'),
  lineHeight: rule('lineHeight'),
  textAlign: rule('textAlign'),
});

const preset: StyleRule<keyof typeof theme.typography> = (style, name) => {
  Object.assign(style, theme.typography[name]);
};

export const caps = styleFunction({ caps: flag({ textTransform: 'uppercase' }) });
export const breakAll = styleFunction({ breakAll: flag({ wordBreak: 'break-all' }) });
export const bold = styleFunction({ bold: flag({ fontWeight: theme.fontWeights.bold }) });
export const mono = styleFunction({ mono: flag({ fontFamily: theme.fonts.mono }) });

/** The type presets and the switches of a text; a switch wins over the preset. */
export const getTypography = styleFunction({
  typography: preset,
  ...caps.rules,
  ...breakAll.rules,
  ...bold.rules,
  ...mono.rules,
  italic: flag({ fontStyle: 'italic' }),
});

/** The names of the properties that set the type of a text. */
export const typographyProps = Object.keys(getTypography.rules);

export const whiteSpace = styleFunction({ whiteSpace: rule('whiteSpace') });

export const borderRadius = styleFunction({ borderRadius: rule('borderRadius', scales.radii) });

export const border = styleFunction({
  border: rule('border', scales.borders),
  borderTop: rule('borderTop', scales.borders),
  borderRight: rule('borderRight', scales.borders),
  borderBottom: rule('borderBottom', scales.borders),
  borderLeft: rule('borderLeft', scales.borders),
  borderWidth: rule('borderWidth'),
  borderStyle: rule('borderStyle'),
  borderColor: rule('borderColor', scales.colors),
  ...borderRadius.rules,
});

export const boxShadow = styleFunction({ boxShadow: rule('boxShadow', scales.shadows) });

export const flexItem = styleFunction({
  flex: rule('flex'),
  alignSelf: rule('alignSelf'),
  justifySelf: rule('justifySelf'),
});

export const flexContainer = styleFunction({
  alignItems: rule('alignItems'),
  justifyContent: rule('justifyContent'),
  flexWrap: rule('flexWrap'),
  flexBasis: rule('flexBasis'),
  flexDirection: rule('flexDirection'),
  flexShrink: rule('flexShrink'),
});

export const placement = styleFunction({
  position: rule('position'),
  zIndex: rule('zIndex'),
  top: rule('top'),
  right: rule('right'),
  bottom: rule('bottom'),
  left: rule('left'),
  overflow: rule('overflow'),
  background: rule('background'),
});
