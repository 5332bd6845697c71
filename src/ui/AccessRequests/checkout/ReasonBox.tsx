import { useId } from 'react';
import { LabelInput } from '#design/LabelInput';
import { TextArea } from '#design/TextArea';
import { type Rule, useRule } from '#shared/components/Validation';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';
import { useAppContext } from '../../hooks/useAppContext';
import { useCheckout } from './useCheckout';

const requireText: Rule<string> = (reason) => () =>
  reason.trim() ? { valid: true } : { valid: false, message: 'Reason Required' };

const optional = () => ({ valid: true, message: undefined });

/**
 * A component of its own, so that a keystroke doesn't re-render the whole form. The field has the focus from the start,
 * because a click on it may miss: the cluster's answer adds fields above it and moves it down.
 */
export function ReasonBox() {
  const { checkoutService } = useAppContext();
  const id = useId();
  const field = useRefAutoFocus<HTMLTextAreaElement>({ shouldFocus: true });
  const reason = useCheckout('reason');
  const hasItems = useCheckout('items').length > 0;
  const dryRun = useCheckout('timing')?.dryRunResponse;
  const { valid, message } = useRule(dryRun?.reasonMode === 'required' ? requireText(reason) : optional);
  const prompts = hasItems ? (dryRun?.reasonPrompts ?? []) : [];
  const placeholder = prompts.length > 0 ? prompts.filter(Boolean).join('\n') : 'Describe your request…';
  return (
    <div>
      <LabelInput htmlFor={id} hasError={!valid}>
        {message ?? 'Request Reason'}
      </LabelInput>
      <TextArea
        ref={field}
        id={id}
        resizable
        width="100%"
        hasError={!valid}
        aria-invalid={!valid}
        placeholder={placeholder.replaceAll('\\n', '\n')}
        value={reason}
        onChange={({ target }) => checkoutService.setReason(target.value)}
      />
    </div>
  );
}
