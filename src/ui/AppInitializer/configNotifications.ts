import type { ConfigIssue } from '#common/config/configService';
import { getErrorMessage } from '#common/error';
import { CONFIG_DOCUMENTATION_URL } from '../documentation';
import type { AppContext } from '../services/appContext';

const shortcutAdvice =
  'A valid shortcut contains at least one modifier and a single key code, for example "Shift+Tab".\n' +
  'Function keys do not require a modifier.';

export function notifyAboutConfigErrors({ configService, notificationsService }: AppContext): void {
  const configError = configService.getConfigError();
  switch (configError?.source) {
    case 'file-loading':
      notificationsService.notifyError({
        title: 'Failed to load config file',
        description: `Using the default config instead.\n${getErrorMessage(configError.error)}`,
      });
      break;
    case 'validation': {
      const { errors } = configError;
      notificationsService.notifyError({
        title: 'Encountered errors in config file',
        list: errors.map((issue) => `${keyOf(issue)}: ${issue.message}`),
        description: errors.some((issue) => keyOf(issue).startsWith('keymap.')) ? shortcutAdvice : undefined,
        action: { content: 'See the config file documentation', href: CONFIG_DOCUMENTATION_URL },
      });
    }
  }
}

export function notifyAboutDuplicatedShortcutsCombinations({
  keyboardShortcutsService,
  notificationsService,
}: AppContext): void {
  const conflicts = [...keyboardShortcutsService.getDuplicateAccelerators()];
  if (conflicts.length === 0) return;
  notificationsService.notifyError({
    title: 'Shortcuts conflicts',
    list: conflicts.map(
      ([accelerator, actions]) =>
        `${accelerator} is used for actions: ${actions.join(', ')}. Only one of them will work.`,
    ),
  });
}

function keyOf({ path }: ConfigIssue): string {
  return path[0] ?? '';
}
