import { useEffect, useRef, useState } from 'react';
import { getErrorMessage } from '#common/error';
import { Indicator } from '#design/Indicator';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { useAppContext } from '../hooks/useAppContext';
import { useLogger } from '../hooks/useLogger';
import { ModalsHost } from '../ModalsHost/ModalsHost';
import type { AppContext } from '../services/appContext';
import { LayoutManager } from './LayoutManager';
import { showStartupModalsAndNotifications } from './showStartupModalsAndNotifications';

/** Covers the window until there is something to show; dialogs lie above it. */
const StartOverlay = styledWith('div')({
  position: 'absolute',
  inset: 0,
  zIndex: 1,
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  background: theme.colors.levels.sunken,
});

export function AppInitializer() {
  const context = useAppContext();
  const logger = useLogger('AppInitializer');
  const [isShown, setIsShown] = useState(false);
  const hasStarted = useRef(false);

  useEffect(() => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    const show = () => setIsShown(true);
    initialize(context, show).catch((error) => {
      logger.error('Failed to initialize app', error);
      show();
      context.notificationsService.notifyError(getErrorMessage(error));
      context.mainProcessClient.signalUserInterfaceReadiness({ success: false });
    });
  }, [context, logger]);

  return (
    <>
      <LayoutManager />
      {!isShown && (
        <StartOverlay>
          <Indicator delay="short" />
        </StartOverlay>
      )}
      <ModalsHost />
    </>
  );
}

async function initialize(context: AppContext, show: () => void): Promise<void> {
  const { workspacesService, clustersService, mainProcessClient } = context;
  await context.pullInitialState();
  show();
  await showStartupModalsAndNotifications(context);
  const lastActive = workspacesService.getRestoredState()?.rootClusterUri;
  // It may still ask for a login, while links can already be followed.
  if (lastActive && clustersService.findCluster(lastActive)) {
    void workspacesService.setActiveWorkspace(lastActive);
  }
  mainProcessClient.signalUserInterfaceReadiness({ success: true });
}
