import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { ResourceIcon } from '.';

it.each([
  ['large', 24, 20],
  [40, 40, 32],
  [21, 21, 16],
] as const)('draws a logo of size %s in a box of %i px, %i px wide', (size, outer, inner) => {
  const markup = renderToStaticMarkup(createElement(ResourceIcon, { name: 'slack', size, width: 45 }));
  const widths = Array.from(markup.matchAll(/[{;]width:(\d+)px/g), ([, pixels]) => Number(pixels));

  expect(widths).toEqual([outer, inner]);
});

it('draws nothing for a name without a logo', () => {
  expect(renderToStaticMarkup(createElement(ResourceIcon, { name: 'Slack', size: 'large' }))).toBe('');
});
