import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { FieldInput, type FieldInputProps } from '#shared/components/Field';

const danger = theme.colors.interactive.solid.danger.default;

const SelfCheckingField = styledWith(FieldInput)({
  '& input:invalid, & input:invalid:hover': { borderColor: danger },
});

/** A small field that turns red by itself while it holds something that can't be. */
export function ConfigFieldInput(props: FieldInputProps) {
  return <SelfCheckingField size="small" mb={0} {...props} />;
}

/** For ports: whole numbers from 1 to 65535. */
export function PortFieldInput(props: FieldInputProps) {
  return (
    <ConfigFieldInput
      ref={ignoreWheel}
      type="number"
      inputMode="numeric"
      min={1}
      max={65535}
      minWidth={110}
      {...props}
    />
  );
}

/** The browser would change the focused number with each turn, and the change would cut every connection. */
function ignoreWheel(field: HTMLInputElement | null): (() => void) | undefined {
  const ignore = (event: WheelEvent) => event.preventDefault();
  // React's own listeners can't prevent it.
  field?.addEventListener('wheel', ignore, { passive: false });
  return () => field?.removeEventListener('wheel', ignore);
}
