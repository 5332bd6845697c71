import { useState } from 'react';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { FieldInput } from '#shared/components/Field';
import { type Rule, ValidatedForm } from '#shared/components/Validation';

interface PromptPinProps {
  onSubmit(pin: string): void;
  onCancel(): void;
}

export function PromptPin({ onSubmit, onCancel }: PromptPinProps) {
  const [pin, setPin] = useState('');
  const [isProcessing, setIsProcessing] = useState(false);
  return (
    <ValidatedForm
      onSubmit={() => {
        setIsProcessing(true);
        onSubmit(pin);
      }}
    >
      <FieldInput
        label="Enter the PIN for your security key"
        type="password"
        placeholder="1234"
        rule={requiredLength}
        autoFocus
        width={240}
        value={pin}
        onChange={(event) => setPin(event.target.value.trim())}
        mb={4}
      />
      <Flex gap={3}>
        <ButtonSecondary onClick={onCancel}>Cancel</ButtonSecondary>
        <ButtonPrimary type="submit" disabled={isProcessing || !pin}>
          Next
        </ButtonPrimary>
      </Flex>
    </ValidatedForm>
  );
}

const requiredLength: Rule<string | undefined> =
  (pin = '') =>
  () =>
    pin.length >= 4 ? { valid: true } : { valid: false, message: 'PIN must be at least 4 characters' };
