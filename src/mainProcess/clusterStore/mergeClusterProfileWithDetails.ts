import { type Cluster, LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';

/** A record without a single field left out, so that a new field of the schema needs a source here to compile. */
type Whole<Message> = { [Field in keyof Required<Message>]: Message[Field] };

/**
 * Joins what the disk says about a cluster now with what the cluster itself said earlier. What it said about a user
 * holds for that user alone.
 */
export function mergeClusterProfileWithDetails({
  profile,
  details,
}: {
  profile: Cluster;
  details: Cluster;
}): Cluster {
  const merged: Whole<Cluster> = {
    uri: profile.uri,
    connected: profile.connected,
    leaf: profile.leaf,
    profileStatusError: profile.profileStatusError,
    proxyHost: profile.proxyHost,
    ssoHost: profile.ssoHost,
    loggedInUser: profile.loggedInUser && mergeUsers(profile.loggedInUser, details.loggedInUser),
    name: details.name,
    showResources: details.showResources,
    features: details.features,
    authClusterId: details.authClusterId,
    proxyVersion: details.proxyVersion,
  };
  return merged;
}

function mergeUsers(profileUser: LoggedInUser, detailsUser: LoggedInUser | undefined): LoggedInUser {
  const details = detailsUser?.name === profileUser.name ? detailsUser : LoggedInUser.create();
  const merged: Whole<LoggedInUser> = {
    name: profileUser.name,
    activeRequests: profileUser.activeRequests,
    roles: profileUser.roles,
    isDeviceTrusted: profileUser.isDeviceTrusted,
    validUntil: profileUser.validUntil,
    userType: details.userType,
    trustedDeviceRequirement: details.trustedDeviceRequirement,
    requestableRoles: details.requestableRoles,
    suggestedReviewers: details.suggestedReviewers,
    acl: details.acl,
    display: details.display,
  };
  return merged;
}
