import type { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import type { UiAccessRequest } from './uiAccessRequest';

/** What a user may do with a request, and what it is to them. */
export type RequestFlags = {
  canAssume: boolean;
  isAssumed: boolean;
  canReview: boolean;
  canDelete: boolean;
  ownRequest: boolean;
  isPromoted: boolean;
};

/** The request with its flags, for a list. Without a title there is nothing to tell about a promotion. */
export function makeFlags(
  request: UiAccessRequest,
  user: LoggedInUser | undefined,
): UiAccessRequest & RequestFlags {
  const flags = makeCommonFlags(request, user);
  return { ...request, ...flags, isPromoted: flags.isPromoted && request.promotedAccessListTitle !== '' };
}

/** For the page of one request, where the user can review it if the cluster lets them. */
export function getRequestFlags(request: UiAccessRequest, user: LoggedInUser | undefined): RequestFlags {
  const flags = makeCommonFlags(request, user);
  return {
    ...flags,
    canReview: flags.canReview && user?.acl?.reviewRequests === true,
    canDelete: user !== undefined,
  };
}

function makeCommonFlags(request: UiAccessRequest, user: LoggedInUser | undefined): RequestFlags {
  const ownRequest = user !== undefined && request.user === user.name;
  const ownReview = user && request.reviews.find(({ author }) => author === user.name);
  return {
    ownRequest,
    canAssume: ownRequest && request.state === 'APPROVED',
    isAssumed: user?.activeRequests.includes(request.id) ?? false,
    canReview: !ownRequest && (ownReview ?? request).state === 'PENDING',
    canDelete: true,
    isPromoted: request.state === 'PROMOTED',
  };
}
