import type { CSSObject } from '@emotion/react';

interface RowContent {
  hasAddress: boolean;
  hasLabelsButton: boolean;
}

const columns = [
  '22px', // checkbox
  '24px', // pin
  '36px', // icon
  'minmax(0, 2fr)', // name
  'minmax(0, 1fr)', // type
  'minmax(0, 1fr)', // address
  '32px', // labels-btn
  'auto', // warning-icon
  'auto', // button
];

/** The columns of a row, above a line for its labels. What stands before an empty place takes it. */
export function makeGridTemplate({ hasAddress, hasLabelsButton }: RowContent): CSSObject {
  const address = hasAddress ? 'address' : 'type';
  const labelsButton = hasLabelsButton ? 'labels-btn' : address;
  return {
    gridTemplateColumns: columns.join(' '),
    gridTemplateRows: '56px auto',
    gridTemplateAreas: `
      "checkbox pin icon name type ${address} ${labelsButton} warning-icon button"
      ". . labels labels labels labels labels labels labels"
    `,
  };
}
