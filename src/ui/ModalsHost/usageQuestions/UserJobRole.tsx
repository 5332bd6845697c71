import { useRef, useState } from 'react';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { DialogContent, DialogFooter } from '#design/Dialog';
import { Flex } from '#design/Flex';
import { Input } from '#design/Input';
import { RadioGroup } from '#design/Radio';
import type { DialogViewProps } from '../../frames/dialog/DialogViewProps';
import { FormDialog } from '../../frames/dialog/FormDialog';

const JOB_OPTIONS = [
  'Software Engineer',
  'Support Engineer',
  'DevOps Engineer',
  'Solutions Architect',
  'System Administrator',
];
const OTHER_JOB_ROLE = 'Other';

export default function UserJobRole({ dialog, hidden }: DialogViewProps<'user-job-role'>) {
  const { onSend, onCancel } = dialog;
  const [choice, setChoice] = useState('');
  const [otherJobRole, setOtherJobRole] = useState('');
  const otherField = useRef<HTMLInputElement>(null);
  const jobRole = choice === OTHER_JOB_ROLE ? otherJobRole : choice;

  return (
    <FormDialog
      hidden={hidden}
      title="What describes your current job role best?"
      maxWidth={400}
      onClose={onCancel}
      onSubmit={() => onSend(jobRole)}
    >
      <DialogContent>
        <RadioGroup
          name="jobRole"
          options={[...JOB_OPTIONS, OTHER_JOB_ROLE]}
          value={choice}
          autoFocus
          onChange={(option) => {
            setChoice(option);
            if (option === OTHER_JOB_ROLE) otherField.current?.focus();
          }}
        />
        <Input
          ref={otherField}
          mt={2}
          placeholder="Other role…"
          aria-label="Other role"
          value={otherJobRole}
          onClick={() => setChoice(OTHER_JOB_ROLE)}
          onChange={(event) => {
            setChoice(OTHER_JOB_ROLE);
            setOtherJobRole(event.target.value);
          }}
        />
      </DialogContent>
      <DialogFooter>
        <Flex gap={3}>
          <ButtonPrimary type="submit" disabled={!jobRole}>
            Send
          </ButtonPrimary>
          <ButtonSecondary onClick={onCancel}>Skip</ButtonSecondary>
        </Flex>
      </DialogFooter>
    </FormDialog>
  );
}
