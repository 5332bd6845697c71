import { type ComponentProps, useState } from 'react';
import { Flex } from '../Flex';
import { FieldRadio } from './FieldRadio';
import type { RadioSize } from './RadioButton';
import { type RadioOption, toObjectOption } from './radioOption';

interface RadioGroupProps<Value extends string> extends Omit<ComponentProps<typeof Flex>, 'onChange'> {
  /** Must differ from the names of other groups on the page. */
  name: string;
  /** No two have the same value. */
  options: readonly RadioOption<Value>[];
  /** The chosen value. Without it the group remembers the user's choice itself. */
  value?: NoInfer<Value>;
  onChange?: (value: Value) => void;
  /** Focuses the first option. */
  autoFocus?: boolean;
  size?: RadioSize;
}

/** A list of choices of which one can be taken. */
export function RadioGroup<Value extends string>({
  name,
  options,
  value,
  onChange,
  autoFocus = false,
  size,
  ...layout
}: RadioGroupProps<Value>) {
  const [lastChoice, setLastChoice] = useState<Value>();
  const chosen = value ?? lastChoice;

  return (
    <Flex flexDirection="column" gap={3} {...layout}>
      {options.map(toObjectOption).map((option, index) => (
        <FieldRadio
          key={option.value}
          {...option}
          name={name}
          size={size}
          checked={option.value === chosen}
          autoFocus={autoFocus && index === 0}
          onChange={() => {
            setLastChoice(option.value);
            onChange?.(option.value);
          }}
          mb={0}
        />
      ))}
    </Flex>
  );
}
