import { ButtonIcon, ButtonSecondary } from '#design/Button';
import { DialogConfirmation, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '#design/Dialog';
import { Cross } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';

const Errors = styledWith('pre')({
  maxHeight: 400,
  margin: 0,
  overflowY: 'auto',
  whiteSpace: 'pre-wrap',
  overflowWrap: 'anywhere',
});

/** Lists the clusters that could not be searched, with the full reasons. */
export default function ResourceSearchErrors({ dialog, hidden }: DialogViewProps<'resource-search-errors'>) {
  const { errors, getClusterName, onCancel } = dialog;
  return (
    <DialogConfirmation
      open={!hidden}
      onClose={onCancel}
      keepInDOMAfterClose
      dialogCss={{ width: '100%', maxWidth: 800 }}
    >
      <DialogHeader justifyContent="space-between">
        <DialogTitle>Resource search errors</DialogTitle>
        <ButtonIcon title="Close" onClick={onCancel}>
          <Cross size="medium" />
        </ButtonIcon>
      </DialogHeader>
      <DialogContent>
        <Errors>
          {errors.map((error) => error.messageAndCauseWithClusterName(getClusterName)).join('\n\n')}
        </Errors>
      </DialogContent>
      <DialogFooter>
        <ButtonSecondary onClick={onCancel}>Close</ButtonSecondary>
      </DialogFooter>
    </DialogConfirmation>
  );
}
