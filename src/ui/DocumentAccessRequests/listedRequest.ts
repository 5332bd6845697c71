import type { AccessRequest, Resource } from '#gen/varnek/lib/orvane/v1/access_request';
import { makeUiAccessRequest, type UiAccessRequest } from '../services/accessRequests/uiAccessRequest';

/** A request with the texts by which a search finds it although the list doesn't show them. */
export type ListedRequest = UiAccessRequest & { searchedTexts: string };

export function toListedRequest(request: AccessRequest): ListedRequest {
  const uiRequest = makeUiAccessRequest(request);
  const { userDisplay, resources } = uiRequest;
  const texts = [userDisplay?.primary, userDisplay?.secondary, ...resources.flatMap(getTexts)];
  // Nobody types a line break, so a search never finds the end of one text with the start of the next.
  return { ...uiRequest, searchedTexts: texts.join('\n') };
}

function getTexts({ id, details }: Resource): (string | undefined)[] {
  return [id?.kind, id?.name, id?.clusterName, id?.subResourceName, details?.hostname, details?.friendlyName];
}
