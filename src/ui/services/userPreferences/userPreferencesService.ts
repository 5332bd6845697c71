import type { ClusterUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { ClusterPreferences } from './clusterPreferences';

/** Keeps the preferences that clusters remember, one record for each cluster and user. */
export class UserPreferencesService {
  private readonly preferences = new Map<string, ClusterPreferences>();

  constructor(private readonly context: AppContext) {}

  getClusterPreferences(clusterUri: ClusterUri, userName: string): ClusterPreferences {
    const key = `${clusterUri} ${userName}`;
    const preferences = this.preferences.get(key) ?? new ClusterPreferences(this.context, clusterUri);
    this.preferences.set(key, preferences);
    return preferences;
  }
}
