import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { Label } from './Label';
import { ResourceIcon } from './ResourceIcon';
import { Status, StatusDot, StatusIcon } from './Status';

// The types forbid such values, but those that come from a cluster are known only when they arrive.
test('A kind or size that nobody knows draws a plain form, or nothing, and never throws', () => {
  // @ts-expect-error A cluster may be newer than these types.
  expect(renderToStaticMarkup(<Label kind="new">owner</Label>)).toBe(
    renderToStaticMarkup(<Label>owner</Label>),
  );
  // @ts-expect-error A cluster may be newer than these types.
  expect(renderToStaticMarkup(<Status kind="new" />)).toBe(renderToStaticMarkup(<Status kind="neutral" />));
  // @ts-expect-error A cluster may be newer than these types.
  expect(renderToStaticMarkup(<StatusDot kind="new" />)).toBe(renderToStaticMarkup(<StatusDot />));
  // @ts-expect-error A cluster may be newer than these types.
  expect(renderToStaticMarkup(<StatusIcon kind="new" />)).toBe('');
  // @ts-expect-error No size of an icon has this name.
  expect(renderToStaticMarkup(<ResourceIcon name="slack" size="huge" />)).toBe(
    renderToStaticMarkup(<ResourceIcon name="slack" size="extra-large" />),
  );
});
