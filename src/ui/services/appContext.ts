import type { ProfileWatcherErrorReport } from '#common/clusterEvents';
import { getErrorMessage } from '#common/error';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import { AppServices } from './appServices';
import { createClusterLifecycleHandler } from './clusterLifecycle';
import { CommandLauncher } from './commandLauncher';
import { createZeqdEventsContextBridgeService } from './daemon/answerZeqdEvents';
import { UserPreferencesService } from './userPreferences/userPreferencesService';

/** All services of the interface, made once for each page, and what none of them does alone. */
export class AppContext extends AppServices {
  readonly commandLauncher = new CommandLauncher(this);
  readonly userPreferencesService = new UserPreferencesService(this);

  /** Settles when the root clusters have been listed and the workspaces of the last run are back. */
  readonly workspacesRestored: Promise<void>;

  constructor(private readonly bridge: BridgeGlobals) {
    super(bridge);
    const { clustersService, workspacesService, mainProcessClient } = this;
    // Without the list, all workspaces would be taken for those of lost clusters.
    this.workspacesRestored = clustersService.rootClustersListed.then(() => {
      workspacesService.restorePersistedState();
      workspacesService.markAsInitialized();
    });
    mainProcessClient.registerClusterLifecycleHandler(createClusterLifecycleHandler(this));
    this.subscribeToProfileWatcherErrors();
  }

  /** Settles when the interface can be shown. */
  async pullInitialState(): Promise<void> {
    this.bridge.setupZeqdEventContextBridgeService(createZeqdEventsContextBridgeService(this));
    const { clustersService } = this;
    void clustersService.syncGatewaysAndCatchErrors();
    await clustersService.syncRootClustersAndCatchErrors();
    // When that has failed, "Retry" can still bring them.
    if (clustersService.areRootClustersListed) await this.workspacesRestored;
  }

  private subscribeToProfileWatcherErrors(): void {
    const { notificationsService } = this;
    let lastId = '';
    this.mainProcessClient.subscribeToProfileWatcherErrors(({ reason, error }) => {
      notificationsService.removeNotification(lastId);
      lastId = notificationsService.notifyError({
        title: profileWatcherErrorTitles[reason],
        description: getErrorMessage(error),
      });
    });
  }
}

const profileWatcherErrorTitles: Record<ProfileWatcherErrorReport['reason'], string> = {
  'processing-error':
    'Failed to process the detected profile update. Changes made through zeq may not be reflected in the app.',
  exited: "Stopped monitoring profiles. Changes made through zeq won't be reflected in the app.",
};
