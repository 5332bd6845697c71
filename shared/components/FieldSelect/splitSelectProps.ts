import { type FieldLayout, type FieldProps, fieldLayout } from '#shared/components/Field';

/** What a select field takes beside the properties of its select. */
export interface SelectFieldProps<Value> extends FieldProps<Value> {
  /** By default the field makes an id of its own, to which its label belongs. */
  inputId?: string;
  /** Names the select where it has no label. */
  ariaLabel?: string;
}

/** The properties that `splitSelectProps` gives as `others`. */
const otherNames = new Set<string>([
  ...Object.keys(fieldLayout.rules),
  'tooltipSticky',
  'loadOptions',
  'defaultOptions',
  'initOptionsOnMenuOpen',
]);

/**
 * Parts the properties of a select field, which lie over the defaults: `base` is for the select, `wrapper` for what is
 * around it, and `others` holds the field's place among others and how it loads its options.
 */
export function splitSelectProps<Value, Base extends object, Own extends object = object>(
  props: SelectFieldProps<Value> & Base & Own,
  defaults: Partial<Own> = {},
) {
  const {
    ariaLabel,
    helperText,
    inputId,
    label,
    markAsError,
    required,
    rule,
    toolTipContent,
    value,
    ...rest
  } = { ...defaults, ...props };
  const pick = (areOthers: boolean) =>
    Object.fromEntries(Object.entries(rest).filter(([name]) => otherNames.has(name) === areOthers));
  return {
    base: { 'aria-label': ariaLabel, required, value, ...(pick(false) as Base) },
    wrapper: { helperText, inputId, label, markAsError, required, rule, toolTipContent, value },
    others: pick(true) as FieldLayout & Pick<FieldProps<Value>, 'tooltipSticky'> & Own,
  };
}
