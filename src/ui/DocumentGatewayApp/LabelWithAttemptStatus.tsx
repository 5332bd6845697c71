import { type ReactNode, useEffect, useState } from 'react';
import { Flex } from '#design/Flex';
import { CheckThick, Spinner } from '#design/Icon';
import { disappear, rotate360 } from '#design/keyframes';
import { LabelContent, LabelInput } from '#design/LabelInput';
import { styledWith } from '#design/styleProps';
import { useAnnouncedSuccess } from '#shared/hooks/useAnnouncedSuccess';
import type { Attempt } from '#shared/libs/attempt';

/** As wide as its field, so that the status icon is above the field's end. */
const NarrowLabel = styledWith(LabelInput)({ width: 'fit-content' });

const TurningSpinner = styledWith(Spinner)({ animation: `${rotate360} 1.5s linear infinite` });

const fadeStartMs = 1000;
const fadeMs = 200;

const FadingCheck = styledWith(CheckThick)({
  animation: `${disappear} ${fadeMs}ms linear ${fadeStartMs}ms forwards`,
});

type LabelWithAttemptStatusProps = {
  text: string;
  required?: boolean;
  /** The last change of the field. */
  attempt: Attempt<unknown>;
  /** The field. */
  children: ReactNode;
};

/** A label that shows the status of the last change of its field. */
export function LabelWithAttemptStatus({ text, required, attempt, children }: LabelWithAttemptStatusProps) {
  const success = `${text} successfully updated`;
  useAnnouncedSuccess(attempt, success);
  return (
    <NarrowLabel mb={0}>
      <Flex alignItems="center" justifyContent="space-between" mb={1}>
        <LabelContent required={required}>{text}</LabelContent>
        {attempt.status === 'processing' && <TurningSpinner size="small" />}
        {attempt.status === 'success' && <SuccessMark title={success} />}
      </Flex>
      {children}
    </NarrowLabel>
  );
}

function SuccessMark({ title }: { title: string }) {
  const [isShown, setIsShown] = useState(true);
  useEffect(() => {
    const timer = setTimeout(() => setIsShown(false), fadeStartMs + fadeMs);
    return () => clearTimeout(timer);
  }, []);
  return isShown && <FadingCheck size="small" color="success.main" title={title} />;
}
