import { color, margin, type StyleRule, size, styledWith, styleFunction } from './styleProps';
import { type TextFieldSize, textFieldBase, textFieldStates } from './textFieldStyle';
import { theme } from './theme';

const textAreaGeometry = {
  large: { height: 96, minHeight: 96, ...theme.typography.body1 },
  medium: { height: 84, minHeight: 84, ...theme.typography.body2 },
  small: { height: 76, minHeight: 76, ...theme.typography.body3 },
};

const geometry: StyleRule<TextFieldSize> = (style, name) => {
  Object.assign(style, textAreaGeometry[name]);
};

const textAreaSize = styleFunction({ size: geometry });

interface TextAreaProps {
  hasError?: boolean;
  /** Lets the user drag the height. */
  resizable?: boolean;
}

/** A field for text of several lines. */
export const TextArea = styledWith(
  'textarea',
  textAreaSize,
  color,
  margin,
  size,
)<TextAreaProps>(
  { ...textFieldBase, ...textAreaGeometry.medium, padding: '8px 16px' },
  textFieldStates,
  ({ resizable }) => ({ resize: resizable ? 'vertical' : 'none' }),
);
