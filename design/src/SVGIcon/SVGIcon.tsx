import type { ComponentPropsWithRef } from 'react';
import { theme } from '../theme';

interface SVGIconProps extends ComponentPropsWithRef<'svg'> {
  /** The side of a square image in pixels. */
  size?: number;
}

/** A vector image of its caller's shapes, in the text colour unless it is given another. */
export function SVGIcon({
  size = 20,
  width = size,
  height = size,
  viewBox = '0 0 20 20',
  fill = theme.colors.text.main,
  ...rest
}: SVGIconProps) {
  return (
    <svg
      xmlns="http://www.w3.org/2000/svg"
      data-testid="svg"
      aria-hidden
      viewBox={viewBox}
      width={width}
      height={height}
      fill={fill}
      {...rest}
    />
  );
}
