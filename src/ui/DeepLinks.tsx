import { useEffect } from 'react';
import { useAppContext } from './hooks/useAppContext';
import { useLogger } from './hooks/useLogger';
import { launchDeepLink } from './services/deepLinks/launchDeepLink';

/** Follows the links that reach the application while the interface is there. */
export function DeepLinks() {
  const context = useAppContext();
  const logger = useLogger('DeepLinks');
  useEffect(
    () =>
      context.mainProcessClient.subscribeToDeepLinkLaunch((result) => {
        launchDeepLink(context, result).catch((error) =>
          logger.error('Error when launching a deep link', error),
        );
      }).cleanup,
    [context, logger],
  );
  return null;
}
