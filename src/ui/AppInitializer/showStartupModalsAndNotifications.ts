import type { AppContext } from '../services/appContext';
import { notifyAboutConfigErrors, notifyAboutDuplicatedShortcutsCombinations } from './configNotifications';
import { askAboutUserJobRoleIfNeeded, setUpUsageReporting } from './usageQuestions';

/** Asks what has to be asked once, then says which settings are not in effect. */
export async function showStartupModalsAndNotifications(context: AppContext): Promise<void> {
  await askAboutUserJobRoleIfNeeded(context);
  await setUpUsageReporting(context);
  notifyAboutConfigErrors(context);
  notifyAboutDuplicatedShortcutsCombinations(context);
}
