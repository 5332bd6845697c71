import { createContext, use } from 'react';
import type { AccessRequest } from '#gen/varnek/lib/orvane/v1/access_request';
import type { Attempt } from '#shared/libs/attempt';
import type { useAssumedRequests } from './useAssumedRequests';

/** What the views of one workspace know of the cluster's access requests. */
type AccessRequestsContextValue = {
  /** The cluster lets its users ask for access. */
  canUse: boolean;
  fetchRequestsAttempt: Attempt<AccessRequest[]>;
  fetchRequests(): Promise<unknown>;
  assumed: ReturnType<typeof useAssumedRequests>;
};

export const AccessRequestsContext = createContext<AccessRequestsContextValue | undefined>(undefined);

export function useAccessRequestsContext(): AccessRequestsContextValue {
  const context = use(AccessRequestsContext);
  if (!context) throw new Error('useAccessRequestsContext must be used within an AccessRequestsContext');
  return context;
}
