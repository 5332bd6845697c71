import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { DialogContent, DialogFooter } from '#design/Dialog';
import { Flex } from '#design/Flex';
import { Link } from '#design/Link';
import { P } from '#design/Text';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';
import { USAGE_DATA_DOCUMENTATION_URL } from '../../documentation';
import type { DialogViewProps } from '../../frames/dialog/DialogViewProps';
import { FormDialog } from '../../frames/dialog/FormDialog';

export default function UsageData({ dialog, hidden }: DialogViewProps<'usage-data'>) {
  const { onAllow, onDecline, onCancel } = dialog;
  const allowButton = useRefAutoFocus<HTMLButtonElement>({ shouldFocus: !hidden });
  return (
    <FormDialog
      hidden={hidden}
      title="Anonymous usage data"
      maxWidth={400}
      onClose={onCancel}
      onSubmit={onAllow}
    >
      <DialogContent>
        <P>
          Do you agree to Varnek Lumio collecting anonymized usage data? This will help us improve the
          product.
        </P>
        <P>
          To learn more, see <Link href={USAGE_DATA_DOCUMENTATION_URL}>our documentation</Link>.
        </P>
      </DialogContent>
      <DialogFooter>
        <Flex gap={3}>
          <ButtonPrimary ref={allowButton} type="submit">
            Allow
          </ButtonPrimary>
          <ButtonSecondary onClick={onDecline}>Decline</ButtonSecondary>
        </Flex>
      </DialogFooter>
    </FormDialog>
  );
}
