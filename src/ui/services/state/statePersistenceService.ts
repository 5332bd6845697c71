import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';
import type { ConnectionTrackerState } from '../connections/trackedConnection';
import type { PersistedWorkspacesState } from '../workspaces/workspace';
import { type DoreFlags, type PersistedState, readState } from './persistedState';

export class StatePersistenceService {
  private state: PersistedState;

  constructor(private readonly fileStorage: MainProcessClient['fileStorage']) {
    this.state = readState(fileStorage.get('state'), fileStorage.getFilePath());
  }

  getState(): PersistedState {
    return this.state;
  }

  putState(state: PersistedState): void {
    this.state = state;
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

  getDoreState(): DoreFlags {
    return this.getState().dore;
  }

  saveDoreState(dore: DoreFlags): void {
    this.save({ dore });
  }

  private save(changes: Partial<PersistedState>): void {
    this.putState({ ...this.getState(), ...changes });
  }
}
