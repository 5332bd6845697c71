import type { ComponentType } from 'react';
import ChangeAccessRequestKind from '../AccessRequests/ChangeAccessRequestKind';
import AppUpdates from '../AppUpdater/AppUpdates';
import ClusterConnect from '../ClusterConnect/ClusterConnect';
import ConfigureSSHClients from '../Dore/ConfigureSSHClients';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import ClusterLogout from '../Identity/ClusterLogout';
import ResourceSearchErrors from '../Search/ResourceSearchErrors';
import type { ModalDialog } from '../services/dialogs/dialog';
import DocumentsReopen from './DocumentsReopen';
import AskPin from './hardwareKey/AskPin';
import ChangePin from './hardwareKey/ChangePin';
import OverwriteSlot from './hardwareKey/OverwriteSlot';
import Touch from './hardwareKey/Touch';
import HeadlessAuthentication from './headlessAuthentication/HeadlessAuthentication';
import ReAuthenticate from './secondFactor/ReAuthenticate';
import UsageData from './usageQuestions/UsageData';
import UserJobRole from './usageQuestions/UserJobRole';

type DialogViews = { [Kind in ModalDialog['kind']]: ComponentType<DialogViewProps<Kind>> };

/** The view of each kind of dialog. */
export const dialogViews: Partial<DialogViews> = {
  'resource-search-errors': ResourceSearchErrors,
  'cluster-connect': ClusterConnect,
  'cluster-logout': ClusterLogout,
  reauthenticate: ReAuthenticate,
  'hardware-key-pin': AskPin,
  'hardware-key-touch': Touch,
  'hardware-key-pin-change': ChangePin,
  'hardware-key-slot-overwrite': OverwriteSlot,
  'headless-authn': HeadlessAuthentication,
  'usage-data': UsageData,
  'user-job-role': UserJobRole,
  'change-access-request-kind': ChangeAccessRequestKind,
  'configure-ssh-clients': ConfigureSSHClients,
  'documents-reopen': DocumentsReopen,
  'app-updates': AppUpdates,
} satisfies DialogViews;
