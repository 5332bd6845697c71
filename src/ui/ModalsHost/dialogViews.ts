import { type ComponentType, lazy } from 'react';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import type { ModalDialog } from '../services/dialogs/dialog';

type DialogViews = { [Kind in ModalDialog['kind']]: ComponentType<DialogViewProps<Kind>> };

/** The view of each kind of dialog. Views are loaded when the first dialog of their kind opens. */
export const dialogViews: Partial<DialogViews> = {
  'resource-search-errors': lazy(() => import('../Search/ResourceSearchErrors')),
  'cluster-connect': lazy(() => import('../ClusterConnect/ClusterConnect')),
  'cluster-logout': lazy(() => import('../Identity/ClusterLogout')),
  reauthenticate: lazy(() => import('./secondFactor/ReAuthenticate')),
  'hardware-key-pin': lazy(() => import('./hardwareKey/AskPin')),
  'hardware-key-touch': lazy(() => import('./hardwareKey/Touch')),
  'hardware-key-pin-change': lazy(() => import('./hardwareKey/ChangePin')),
  'hardware-key-slot-overwrite': lazy(() => import('./hardwareKey/OverwriteSlot')),
  'headless-authn': lazy(() => import('./headlessAuthentication/HeadlessAuthentication')),
  'usage-data': lazy(() => import('./usageQuestions/UsageData')),
  'user-job-role': lazy(() => import('./usageQuestions/UserJobRole')),
  'change-access-request-kind': lazy(() => import('../AccessRequests/ChangeAccessRequestKind')),
  'configure-ssh-clients': lazy(() => import('../Dore/ConfigureSSHClients')),
  'documents-reopen': lazy(() => import('./DocumentsReopen')),
  'app-updates': lazy(() => import('../AppUpdater/AppUpdates')),
} satisfies DialogViews;
