import { useCallback, useState } from 'react';
import { staticConfig } from '#common/staticConfig';
import { useAsync } from '#shared/hooks/useAsync';
import { makeEmptyAttempt } from '#shared/libs/attempt';
import { useAppContext } from '../../hooks/useAppContext';
import type { AppContext } from '../../services/appContext';
import { type FeedbackFormValues, getEmailFromUserName, sendFeedback } from './feedback';

/** Keeps what was typed while the form is closed, until it was sent. */
export function useShareFeedback() {
  const context = useAppContext();
  const { mainProcessClient, statePersistenceService } = context;
  const [isOpen, setIsOpen] = useState(false);
  const [formValues, setFormValues] = useState(() => getFormInitialValues(context));
  const send = useCallback(
    (values: FeedbackFormValues) =>
      sendFeedback(staticConfig.feedbackAddress, values, mainProcessClient.getRuntimeSettings()),
    [mainProcessClient],
  );
  const [submitFeedbackAttempt, runSend, setAttempt] = useAsync(send);

  return {
    formValues,
    setFormValues,
    submitFeedbackAttempt,
    submitFeedback: () => void runSend(formValues),
    isShareFeedbackOpened: isOpen,
    hasBeenShareFeedbackOpened: statePersistenceService.getShareFeedbackState().hasBeenOpened,
    openShareFeedback() {
      statePersistenceService.saveShareFeedbackState({ hasBeenOpened: true });
      setIsOpen(true);
    },
    closeShareFeedback() {
      setIsOpen(false);
      if (submitFeedbackAttempt.status !== 'success') return;
      setAttempt(makeEmptyAttempt());
      setFormValues(getFormInitialValues(context));
    },
  };
}

function getFormInitialValues({ workspacesService, clustersService }: AppContext): FeedbackFormValues {
  const user = clustersService.findCluster(workspacesService.getRootClusterUri() ?? '')?.loggedInUser;
  return {
    email: getEmailFromUserName(user?.name),
    company: '',
    feedback: '',
    newsletterEnabled: false,
    salesContactEnabled: false,
  };
}
