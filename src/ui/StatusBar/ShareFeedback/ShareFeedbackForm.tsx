import type { FormEvent } from 'react';
import { Alert } from '#design/Alert';
import { ButtonIcon, ButtonPrimary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Cross } from '#design/Icon';
import { Link } from '#design/Link';
import { H2, Text } from '#design/Text';
import { Toggle } from '#design/Toggle';
import { FieldInput, FieldTextArea } from '#shared/components/Field';
import { requiredField, Validation, type Validator } from '#shared/components/Validation';
import { scrollIntoView } from '#shared/libs/scrollIntoView';
import { COMMUNITY_URL, NEW_BUG_URL, SIGN_UP_URL } from '../../documentation';
import { FEEDBACK_TOO_LONG_ERROR } from './feedback';
import type { useShareFeedback } from './useShareFeedback';

type Feedback = ReturnType<typeof useShareFeedback>;

type ShareFeedbackFormProps = Pick<
  Feedback,
  'formValues' | 'setFormValues' | 'submitFeedbackAttempt' | 'submitFeedback' | 'closeShareFeedback'
>;

export function ShareFeedbackForm(props: ShareFeedbackFormProps) {
  const { submitFeedbackAttempt: attempt, submitFeedback } = props;
  const submit = (validator: Validator) => (event: FormEvent) => {
    event.preventDefault();
    if (validator.validate()) submitFeedback();
  };
  return (
    <Validation>
      {({ validator }) => (
        <form
          onSubmit={submit(validator)}
          style={{ boxSizing: 'border-box', alignSelf: 'start', width: 370, padding: 16 }}
        >
          <Flex justifyContent="space-between" alignItems="center" mb={2}>
            <H2>Provide your feedback</H2>
            <ButtonIcon title="Close" onClick={props.closeShareFeedback}>
              <Cross size="medium" />
            </ButtonIcon>
          </Flex>
          <Flex gap={3} mb={3}>
            <Link href={NEW_BUG_URL}>Submit a Bug</Link>
            <Link href={SIGN_UP_URL}>Try Varnek Cloud</Link>
          </Flex>
          {attempt.status === 'error' && <SubmissionError statusText={attempt.statusText} />}
          {attempt.status === 'success' ? (
            <Alert kind="success" mb={0}>
              {attempt.data}
            </Alert>
          ) : (
            <>
              <ShareFeedbackFormFields {...props} disabled={attempt.status === 'processing'} />
              <ButtonPrimary block type="submit" disabled={attempt.status === 'processing'}>
                Submit
              </ButtonPrimary>
            </>
          )}
        </form>
      )}
    </Validation>
  );
}

function SubmissionError({ statusText }: { statusText?: string }) {
  if (statusText !== FEEDBACK_TOO_LONG_ERROR) {
    return <Alert ref={scrollIntoView}>Unable to submit your feedback: {statusText}</Alert>;
  }
  return (
    <Alert ref={scrollIntoView}>
      That's a very long suggestion. Please let us know more in{' '}
      <Link href={COMMUNITY_URL}>our community</Link>.
    </Alert>
  );
}

type FieldsProps = Pick<Feedback, 'formValues' | 'setFormValues'> & { disabled: boolean };

function ShareFeedbackFormFields({ formValues, setFormValues, disabled }: FieldsProps) {
  const change = (changes: Partial<typeof formValues>) => setFormValues({ ...formValues, ...changes });
  return (
    <>
      <FieldInput
        type="email"
        label="Email Address"
        rule={requiredField('Email is required')}
        value={formValues.email}
        onChange={({ target }) => change({ email: target.value })}
        readonly={disabled}
        autoFocus
      />
      <FieldInput
        label="Company Name (optional)"
        value={formValues.company}
        onChange={({ target }) => change({ company: target.value })}
        readonly={disabled}
      />
      <FieldTextArea
        label="Suggestions"
        placeholder="Type your suggestions here"
        rule={requiredField('Suggestions are required')}
        value={formValues.feedback}
        onChange={({ target }) => change({ feedback: target.value })}
        disabled={disabled}
      />
      <Flex flexDirection="column" gap={2} mb={3}>
        <Toggle
          isToggled={formValues.newsletterEnabled}
          onToggle={() => change({ newsletterEnabled: !formValues.newsletterEnabled })}
          disabled={disabled}
        >
          <Text ml={2}>Sign me up for the newsletter</Text>
        </Toggle>
        <Toggle
          isToggled={formValues.salesContactEnabled}
          onToggle={() => change({ salesContactEnabled: !formValues.salesContactEnabled })}
          disabled={disabled}
        >
          <Text ml={2} style={{ whiteSpace: 'normal' }}>
            I would like a demo of Varnek{'\u00a0'}Enterprise features
          </Text>
        </Toggle>
      </Flex>
    </>
  );
}
