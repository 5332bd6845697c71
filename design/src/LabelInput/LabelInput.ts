import { margin, styledWith } from '../styleProps';
import { theme } from '../theme';

const { colors, space, typography } = theme;

/** The label of a field: it wraps the field or names it with `htmlFor`. */
export const LabelInput = styledWith('label', margin)<{ hasError?: boolean }>(
  { ...typography.body3, display: 'block', width: '100%', marginBottom: space[1] },
  ({ hasError }) => ({ color: hasError ? colors.error.main : colors.text.main }),
);
