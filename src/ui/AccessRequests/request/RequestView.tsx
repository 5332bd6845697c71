import type { ReactNode } from 'react';
import { ButtonBorder } from '#design/Button';
import { Card } from '#design/Card';
import { Flex } from '#design/Flex';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import type { Attempt } from '#shared/libs/attempt';
import type { RequestFlags } from '../../services/accessRequests/requestFlags';
import type { UiAccessList } from '../../services/accessRequests/uiAccessList';
import type { UiAccessRequest } from '../../services/accessRequests/uiAccessRequest';
import { RolesRequested } from '../requestedItems';
import { AssumeButton } from './AssumeButton';
import { PromotedMessage } from './PromotedMessage';
import { PersonName } from './personNames';
import { RequestReviewers } from './RequestReviewers';
import { RequestTimeline } from './RequestTimeline';
import { getRequestedTime } from './requestedTime';
import { StateLabel } from './requestState';

const { colors, space } = theme;

const Columns = styledWith('div')({
  display: 'flex',
  flexWrap: 'wrap',
  alignItems: 'flex-start',
  gap: space[4],
});

const MainColumn = styledWith('div')({ flex: '1 1 515px', minWidth: 0, maxWidth: 860 });
const SideColumn = styledWith('aside')({ flex: '0 1 260px', minWidth: 120 });

const Header = styledWith('header')({
  display: 'flex',
  alignItems: 'center',
  gap: space[3],
  padding: `${space[2]}px ${space[3]}px`,
  background: colors.levels.elevated,
});

interface RequestViewProps {
  request: UiAccessRequest;
  flags: RequestFlags;
  suggestedAccessLists: readonly UiAccessList[];
  assumeRoleAttempt: Attempt<unknown>;
  assumeRole(): void;
  assumeAccessList(): void;
  onDelete(): void;
  /** The form with which the user reviews the request. */
  reviewForm: ReactNode;
}

/** Everything about one request: what it asks for, what has become of it, and what the user can do with it. */
export function RequestView({
  request,
  flags,
  suggestedAccessLists,
  assumeRoleAttempt,
  assumeRole,
  assumeAccessList,
  onDelete,
  reviewForm,
}: RequestViewProps) {
  return (
    <Columns>
      <MainColumn>
        <Card overflow="hidden">
          <RequestHeader request={request} canDelete={flags.canDelete} onDelete={onDelete} />
          <RequestTimeline request={request} suggestedAccessLists={suggestedAccessLists}>
            {flags.canReview && reviewForm}
          </RequestTimeline>
        </Card>
        <Flex flexDirection="column" alignItems="flex-start" gap={3} my={3}>
          {flags.canAssume && (
            <AssumeButton
              assumeStartTime={request.assumeStartTime}
              isAssumed={flags.isAssumed}
              attempt={assumeRoleAttempt}
              onAssume={assumeRole}
            />
          )}
          {flags.isPromoted && request.promotedAccessListTitle && (
            <PromotedMessage request={request} self={flags.ownRequest} assumeAccessList={assumeAccessList} />
          )}
        </Flex>
      </MainColumn>
      <SideColumn>
        <RequestReviewers reviewers={request.reviewers} />
        <Text whiteSpace="normal">Thresholds: {request.thresholdNames.join(', ')}</Text>
      </SideColumn>
    </Columns>
  );
}

type RequestHeaderProps = { request: UiAccessRequest; canDelete: boolean; onDelete(): void };

function RequestHeader({ request, canDelete, onDelete }: RequestHeaderProps) {
  const { state, user, userDisplay, roles, requestTTLDuration } = request;
  const { duration, start } = getRequestedTime(request);
  return (
    <Header>
      <StateLabel state={state} style={{ flex: 'none', fontWeight: 'bold' }} />
      <Flex flexWrap="wrap" alignItems="center" columnGap={1} flex="1 1 0" minWidth={0}>
        <PersonName name={user} display={userDisplay} />
        is requesting roles:
        <RolesRequested roles={roles} />
        for {duration}, starting {start}
      </Flex>
      {state === 'PENDING' && requestTTLDuration && (
        <i style={{ flex: '0 1 auto' }}>Request expires in {requestTTLDuration}</i>
      )}
      <ButtonBorder size="small" width={60} disabled={!canDelete} onClick={onDelete}>
        Delete
      </ButtonBorder>
    </Header>
  );
}
