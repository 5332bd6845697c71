import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';
import type { ConnectionTrackerState } from '../connections/trackedConnection';
import type { PersistedWorkspacesState } from '../workspaces/workspace';

/** What the interface keeps over restarts. The main process holds it and writes the file. */
export type PersistedState = {
  connectionTracker: ConnectionTrackerState;
  workspacesState: PersistedWorkspacesState;
  shareFeedback: { hasBeenOpened: boolean };
  usageReporting: { askedForUserJobRole: boolean };
  dore?: { autoStart: boolean; hasEverStarted: boolean };
  showRolesExpanded?: boolean;
  /** Set by the main process after it has copied the logins of an older installation. */
  showZeqHomeMigrationBanner?: boolean;
};

const defaultState: PersistedState = {
  connectionTracker: { connections: [] },
  workspacesState: { workspaces: {} },
  shareFeedback: { hasBeenOpened: false },
  usageReporting: { askedForUserJobRole: false },
};

export class StatePersistenceService {
  constructor(private readonly fileStorage: MainProcessClient['fileStorage']) {}

  getState(): PersistedState {
    return { ...defaultState, ...(this.fileStorage.get('state') as Partial<PersistedState> | undefined) };
  }

  putState(state: PersistedState): void {
    this.fileStorage.put('state', state);
  }

  getConnectionTrackerState(): ConnectionTrackerState {
    return this.getState().connectionTracker;
  }

  saveConnectionTrackerState(connectionTracker: ConnectionTrackerState): void {
    this.save({ connectionTracker });
  }

  getWorkspacesState(): PersistedWorkspacesState {
    return this.getState().workspacesState;
  }

  saveWorkspacesState(workspacesState: PersistedWorkspacesState): void {
    this.save({ workspacesState });
  }

  getShareFeedbackState(): PersistedState['shareFeedback'] {
    return this.getState().shareFeedback;
  }

  saveShareFeedbackState(shareFeedback: PersistedState['shareFeedback']): void {
    this.save({ shareFeedback });
  }

  getUsageReportingState(): PersistedState['usageReporting'] {
    return this.getState().usageReporting;
  }

  saveUsageReportingState(usageReporting: PersistedState['usageReporting']): void {
    this.save({ usageReporting });
  }

  private save(changes: Partial<PersistedState>): void {
    this.putState({ ...this.getState(), ...changes });
  }
}
