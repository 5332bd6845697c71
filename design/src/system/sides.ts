export type Side = 'top' | 'right' | 'bottom' | 'left';

export const oppositeSide: Readonly<Record<Side, Side>> = {
  top: 'bottom',
  right: 'left',
  bottom: 'top',
  left: 'right',
};
