import type { ComponentProps, ComponentType } from 'react';
import './Icon.css';
import { type IconSize, iconSizeInPixels } from './iconSize';

type Side = '' | 't' | 'r' | 'b' | 'l' | 'x' | 'y';

/** Margins and paddings on the theme's spacing scale. */
type SpacingProps = { [prop in `${'m' | 'p'}${Side}`]?: number | string };

export interface IconProps extends Omit<ComponentProps<'span'>, 'color'>, SpacingProps {
  size?: IconSize;
  /** The drawing's coordinate box: least x, least y, width and height. */
  viewBox?: string;
  /** A path into the theme's colours, such as "text.slightlyMuted", or a literal colour. */
  color?: string;
  /** An index of the theme's radii, or a length. */
  borderRadius?: number | string;
}

/** What a glyph takes: it brings its own shapes. */
export type GlyphProps = Omit<IconProps, 'children'>;

/** A glyph as a value, for widgets that take one and draw it with a size and colour of their own. */
export type Glyph = ComponentType<GlyphProps>;

/** An inline wrapper around one square drawing, which is filled in the wrapper's text colour. */
export function Icon({ size = 'medium', viewBox = '0 0 24 24', children, ...wrapper }: IconProps) {
  const pixels = iconSizeInPixels(size);
  return (
    <StyledIcon {...wrapper}>
      <svg width={pixels} height={pixels} viewBox={viewBox} fill="currentColor" aria-hidden>
        {children}
      </svg>
    </StyledIcon>
  );
}

function StyledIcon({ className, color, ...rest }: Omit<IconProps, 'size' | 'viewBox'>) {
  return <span className={`varnek-icon ${className ?? ''}`} {...rest} />;
}
