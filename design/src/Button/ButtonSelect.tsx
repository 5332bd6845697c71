import type { ReactNode } from 'react';
import { Flex } from '../Flex';
import { styledWith } from '../styleProps';
import { HoverTooltip } from '../Tooltip';
import { theme } from '../theme';
import { Button } from './Button';

const Segment = styledWith(Button)({
  flex: '1 1 0',
  minWidth: 'max-content',
  '&, &:focus-visible': { borderRadius: 0 },
  // The focused segment is in front of the next one, so that its outline is whole.
  '&:focus-visible': { zIndex: 1 },
  '&&:first-of-type': { borderTopLeftRadius: theme.radii[2], borderBottomLeftRadius: theme.radii[2] },
  '&&:last-of-type': { borderTopRightRadius: theme.radii[2], borderBottomRightRadius: theme.radii[2] },
});

interface ButtonSelectOption<Value extends string> {
  value: Value;
  label: string;
  tooltip?: ReactNode;
  disabled?: boolean;
}

interface ButtonSelectProps<Value extends string> {
  /** No two options have the same value or the same label. */
  options: readonly ButtonSelectOption<Value>[];
  activeValue: NoInfer<Value>;
  /** Called with the value that the user has chosen instead of the active one. */
  onChange: (value: Value) => void;
  disabled?: boolean;
  fullWidth?: boolean;
}

/** A row of joined buttons of which one is chosen. */
export function ButtonSelect<Value extends string>({
  options,
  activeValue,
  onChange,
  disabled = false,
  fullWidth = false,
}: ButtonSelectProps<Value>) {
  return (
    <Flex width={fullWidth ? '100%' : 'fit-content'}>
      {options.map(({ value, label, tooltip, disabled: isOptionDisabled }) => (
        <HoverTooltip key={value} tipContent={tooltip}>
          <Segment
            intent={value === activeValue ? 'primary' : 'neutral'}
            disabled={disabled || isOptionDisabled}
            aria-pressed={value === activeValue}
            onClick={() => value !== activeValue && onChange(value)}
          >
            {label}
          </Segment>
        </HoverTooltip>
      ))}
    </Flex>
  );
}
