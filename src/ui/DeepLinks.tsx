import { useEffect } from 'react';
import { useAppContext } from './hooks/useAppContext';
import { useLogger } from './hooks/useLogger';
import { type DeepLinkEnvironment, launchDeepLink } from './services/deepLinks/launchDeepLink';

/** The interface can't start DOre yet. */
const environment: DeepLinkEnvironment = { dore: { isSupported: false } };

/** Follows the links that reach the application while the interface is there. */
export function DeepLinks() {
  const context = useAppContext();
  const logger = useLogger('DeepLinks');
  useEffect(
    () =>
      context.mainProcessClient.subscribeToDeepLinkLaunch((result) => {
        launchDeepLink(context, environment, result).catch((error) =>
          logger.error('Error when launching a deep link', error),
        );
      }).cleanup,
    [context, logger],
  );
  return null;
}
