import { Timestamp } from '#gen/google/protobuf/timestamp';
import type { AccessRequest, Resource } from '#gen/varnek/lib/orvane/v1/access_request';
import { makeUiAccessRequest, type UiAccessRequest } from '../../services/accessRequests/uiAccessRequest';

/** A request as the list sorts and searches it. What takes longer to make is made when it is needed. */
export class ListedRequest {
  readonly id: string;
  readonly state: string;
  readonly user: string;
  readonly created: Date | undefined;
  readonly assumeStartTime: Date | undefined;
  readonly expires: Date | undefined;
  private shownRequest?: UiAccessRequest;
  private joinedTexts?: string;

  constructor(private readonly request: AccessRequest) {
    this.id = request.id;
    this.state = request.state;
    this.user = request.userInfo?.username ?? request.user;
    this.created = toDate(request.created);
    this.assumeStartTime = toDate(request.assumeStartTime);
    this.expires = toDate(request.expires);
  }

  /** The request as its row shows it, made late because most rows are on other pages. */
  get shown(): UiAccessRequest {
    this.shownRequest ??= makeUiAccessRequest(this.request);
    return this.shownRequest;
  }

  /** All by which a search finds it beside its id: also names that the list doesn't show, and days. */
  get searchedTexts(): string {
    this.joinedTexts ??= this.joinTexts();
    return this.joinedTexts;
  }

  private joinTexts(): string {
    const { roles, resources, userInfo } = this.request;
    const { primary, secondary } = userInfo?.display ?? {};
    const days = [this.created, this.assumeStartTime, this.expires].map((date) => date?.toDateString());
    return (
      [this.state, this.user, primary, secondary, ...roles, ...resources.flatMap(getTexts), ...days]
        // Nobody types a line break, so a search never finds the end of one text with the start of the next.
        .join('\n')
    );
  }
}

function getTexts({ id, details }: Resource): (string | undefined)[] {
  const { hostname, friendlyName } = details ?? {};
  return [id?.kind, id?.name, id?.clusterName, id?.subResourceName, hostname, friendlyName];
}

function toDate(timestamp: Timestamp | undefined): Date | undefined {
  return timestamp && Timestamp.toDate(timestamp);
}
