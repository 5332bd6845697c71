import type { KeyboardEventHandler } from 'react';
import { FieldInput } from '#shared/components/Field';
import { requiredField, Validation } from '#shared/components/Validation';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';

type PathInputProps = {
  label: string;
  value: string;
  onChange(value: string): void;
  onKeyDown?: KeyboardEventHandler;
};

/** A field for a path on the server, which takes the focus. */
export function PathInput({ label, value, onChange, onKeyDown }: PathInputProps) {
  const field = useRefAutoFocus<HTMLInputElement>({ shouldFocus: true });
  return (
    <Validation>
      {({ validator }) => (
        <FieldInput
          ref={field}
          label={label}
          rule={requiredField('Path is required')}
          size="small"
          spellCheck={false}
          mb={0}
          width="100%"
          value={value}
          onChange={({ target }) => onChange(target.value)}
          onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
          onBlur={() => validator.validate()}
          onKeyDown={onKeyDown}
        />
      )}
    </Validation>
  );
}
