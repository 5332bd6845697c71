import { expect, test } from 'vitest';
import { darken, emphasize, getLuminance, lighten } from './colorManipulation';

test.each([
  ['emphasize darkens white', emphasize('#FFFFFF'), 'rgb(216, 216, 216)'],
  ['emphasize lightens black', emphasize('#000000'), 'rgb(38, 38, 38)'],
  ['emphasize darkens a bright colour by the coefficient', emphasize('#E6E9EA', 0.2), 'rgb(184, 186, 187)'],
  ['emphasize lightens a dark colour by the coefficient', emphasize('#222C59', 0.13), 'rgb(62, 71, 110)'],
  ['emphasize counts #BBBBBB as dark', emphasize('#BBBBBB', 1), 'rgb(255, 255, 255)'],
  ['emphasize counts #BCBCBC as bright', emphasize('#BCBCBC', 1), 'rgb(0, 0, 0)'],
  ['darken converts a hexadecimal colour to rgb', darken('#FFA028', 0), 'rgb(255, 160, 40)'],
  ['darken limits the coefficient to 1', darken('#fff', 2), 'rgb(0, 0, 0)'],
  ['darken keeps the opacity', darken('rgba(255, 255, 255, 0.5)', 0.2), 'rgba(204, 204, 204, 0.5)'],
  [
    'darken changes only the lightness of an hsl colour',
    darken('hsla(120, 50%, 33%, 0.4)', 0.15),
    'hsla(120, 50%, 28.05%, 0.4)',
  ],
  [
    'lighten changes only the lightness of an hsl colour',
    lighten('hsl(120, 50%, 40%)', 0.5),
    'hsl(120, 50%, 70%)',
  ],
  ['getLuminance returns the relative luminance of an rgb colour', getLuminance('#9F85FF'), 0.314],
  ['getLuminance returns the lightness of an hsl colour', getLuminance('hsl(120, 50%, 40%)'), 0.4],
])('%s', (_behaviour, actual, expected) => {
  expect(actual).toBe(expected);
});
