export {
  border,
  borderRadius,
  boxShadow,
  color,
  flexContainer,
  flexItem,
  font,
  gap,
  margin,
  padding,
  placement,
  size,
  space,
  typography,
  whiteSpace,
} from './groups';
export { shouldForwardProp, shouldForwardTypographyProp, styledWith } from './styledWith';
export { type StylePropsOf, type StyleRule, styleFunction } from './styleFunction';
