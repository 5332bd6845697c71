import type { ReactNode } from 'react';
import { Validation } from './Validation';
import { validateFields } from './validateFields';

interface ValidatedFormProps {
  /** Called only while all fields are valid. */
  onSubmit?(): void;
  children: ReactNode;
}

/** A form that isn't submitted while a field is invalid. It then shows what is wrong, and focuses the first such field. */
export function ValidatedForm({ onSubmit, children }: ValidatedFormProps) {
  return (
    <Validation>
      {({ validator }) => (
        <form
          noValidate
          onSubmit={(event) => {
            event.preventDefault();
            // A password typed after the user name and Enter goes into its own field, where it stays hidden.
            if (validateFields(validator, event.currentTarget)) onSubmit?.();
          }}
        >
          {children}
        </form>
      )}
    </Validation>
  );
}
