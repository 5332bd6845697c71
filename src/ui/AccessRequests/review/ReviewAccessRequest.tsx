import { useState } from 'react';
import { Danger } from '#design/Alert';
import { Box } from '#design/Box';
import { ButtonIcon } from '#design/Button';
import { Flex } from '#design/Flex';
import { ArrowBack } from '#design/Icon';
import { Indicator } from '#design/Indicator';
import { styledWith } from '#design/styleProps';
import { H1 } from '#design/Text';
import { theme } from '#design/theme';
import { hasFinished } from '#shared/libs/attempt';
import { scrollIntoView } from '#shared/libs/scrollIntoView';
import { useWorkspaceLoggedInUser } from '../../hooks/useLoggedInUser';
import { getRequestFlags } from '../../services/accessRequests/requestFlags';
import { RequestView } from '../request/RequestView';
import { getRequestedTime } from '../request/requestedTime';
import { useAssumeAccess } from '../useAssumeAccess';
import { RequestDelete } from './RequestDelete';
import { RequestReview } from './RequestReview';
import { useReviewAccessRequest } from './useReviewAccessRequest';

const Page = styledWith('div')({
  boxSizing: 'border-box',
  width: '100%',
  maxWidth: 1248,
  margin: '0 auto',
  padding: `0 ${theme.space[4]}px`,
});

const Header = styledWith('header')({
  display: 'flex',
  alignItems: 'center',
  gap: theme.space[2],
  height: 56,
  marginBottom: theme.space[3],
  borderBottom: `1px solid ${theme.colors.spotBackground[1]}`,
});

interface ReviewAccessRequestProps {
  requestId: string;
  goBack(): void;
}

/** The page of one access request. */
export function ReviewAccessRequest({ requestId, goBack }: ReviewAccessRequestProps) {
  const access = useAssumeAccess();
  return (
    <Page>
      <Header>
        <ButtonIcon title="Back" onClick={goBack}>
          <ArrowBack size="large" />
        </ButtonIcon>
        <H1 whiteSpace="nowrap">Request: {requestId}</H1>
      </Header>
      {access.assumeRoleAttempt.status === 'error' && (
        <Danger ref={scrollIntoView} details={access.assumeRoleAttempt.statusText}>
          Could not assume the role
        </Danger>
      )}
      <Content requestId={requestId} goBack={goBack} access={access} />
    </Page>
  );
}

type ContentProps = ReviewAccessRequestProps & { access: ReturnType<typeof useAssumeAccess> };

function Content({ requestId, goBack, access }: ContentProps) {
  const { assumeRoleAttempt, assumeRole, assumeAccessList } = access;
  const user = useWorkspaceLoggedInUser();
  const page = useReviewAccessRequest(requestId);
  const { fetchRequestAttempt, fetchSuggestedAccessListsAttempt, submitReviewAttempt } = page;
  const [isDeleting, setIsDeleting] = useState(false);

  if (!hasFinished(fetchRequestAttempt) || !hasFinished(fetchSuggestedAccessListsAttempt)) {
    return (
      <Flex justifyContent="center">
        <Indicator />
      </Flex>
    );
  }
  const request = submitReviewAttempt.data ?? fetchRequestAttempt.data;
  if (!request) return <Danger>{fetchRequestAttempt.statusText}</Danger>;

  if (assumeRoleAttempt.status === 'error') return <Danger>{assumeRoleAttempt.statusText}</Danger>;

  return (
    <Box>
      <RequestView
        request={request}
        flags={getRequestFlags(request, user)}
        suggestedAccessLists={fetchSuggestedAccessListsAttempt.data ?? []}
        assumeRoleAttempt={assumeRoleAttempt}
        assumeRole={() => void assumeRole(requestId)}
        assumeAccessList={assumeAccessList}
        onDelete={() => setIsDeleting(true)}
        reviewForm={
          user &&
          submitReviewAttempt.status !== 'success' && (
            <RequestReview
              request={request}
              user={user}
              shortTermDuration={request.timing ? '' : getRequestedTime(request).duration}
              accessLists={fetchSuggestedAccessListsAttempt}
              submitAttempt={submitReviewAttempt}
              onSubmit={page.submitReview}
            />
          )
        }
      />
      {isDeleting && (
        <RequestDelete
          request={request}
          attempt={page.deleteRequestAttempt}
          onClose={() => setIsDeleting(false)}
          onDelete={async () => {
            const [, error] = await page.deleteRequest();
            if (!error) goBack();
          }}
        />
      )}
    </Box>
  );
}
