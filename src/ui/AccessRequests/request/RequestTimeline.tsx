import type { ReactNode } from 'react';
import { Box } from '#design/Box';
import { Flex } from '#design/Flex';
import { ArrowFatLinesUp, ChevronCircleDown, CircleCheck, CircleCross, type Glyph } from '#design/Icon';
import { Label } from '#design/Label';
import { VarnekGearIcon } from '#design/SVGIcon';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import type { UserDisplay } from '#gen/varnek/lib/orvane/v1/cluster';
import type { UiAccessList } from '../../services/accessRequests/uiAccessList';
import type { UiAccessRequest, UiAccessRequestReview } from '../../services/accessRequests/uiAccessRequest';
import { PersonName } from './personNames';
import { RequestComment } from './RequestComment';

const { colors, space } = theme;

const badgeSize = 32;

/** The line runs behind the badges and joins them. */
const Line = styledWith('div')({
  position: 'relative',
  display: 'flex',
  flexDirection: 'column',
  gap: space[4],
  padding: space[4],
  '&::before': {
    content: '""',
    position: 'absolute',
    inset: `${space[4]}px auto ${space[4]}px ${space[4] + badgeSize / 2}px`,
    borderLeft: `1px solid ${colors.interactive.tonal.neutral[1]}`,
  },
  '& > *': { position: 'relative' },
});

const Badge = styledWith('span')({
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  flex: 'none',
  width: badgeSize,
  height: badgeSize,
  borderRadius: '50%',
});

type RequestTimelineProps = {
  request: UiAccessRequest;
  suggestedAccessLists: readonly UiAccessList[];
  /** Follows the last entry. */
  children: ReactNode;
};

/** What has happened to a request since it was submitted. */
export function RequestTimeline({ request, suggestedAccessLists, children }: RequestTimelineProps) {
  const { user, userDisplay, createdDuration, requestReason, resources, reviews, state } = request;
  return (
    <Line>
      <Entry author={user} display={userDisplay} look={submitted}>
        submitted this request {createdDuration}
      </Entry>
      {(requestReason || resources.length > 0) && (
        <RequestComment
          author={user}
          display={userDisplay}
          comment={requestReason}
          createdDuration={createdDuration}
          resources={resources}
        />
      )}
      {reviews.map((review) => (
        <ReviewEntries key={`${review.author} ${review.state}`} review={review} />
      ))}
      {state === 'PENDING' && suggestedAccessLists.length > 0 && (
        <Suggestions accessLists={suggestedAccessLists} />
      )}
      {children}
    </Line>
  );
}

function ReviewEntries({ review }: { review: UiAccessRequestReview }) {
  const { author, authorDisplay, reason, createdDuration } = review;
  return (
    <>
      <Entry author={author} display={authorDisplay} look={getLook(review)}>
        <ReviewSentence review={review} />
      </Entry>
      {reason && (
        <RequestComment
          author={author}
          display={authorDisplay}
          comment={reason}
          createdDuration={createdDuration}
        />
      )}
    </>
  );
}

function ReviewSentence({ review }: { review: UiAccessRequestReview }) {
  const { verb } = getLook(review);
  const { promotedAccessListTitle, createdDuration, assumeStartTime } = review;
  if (verb === 'promoted') {
    return (
      <>
        promoted this request to permanent access with access list <b>{promotedAccessListTitle}</b>{' '}
        {createdDuration}
      </>
    );
  }
  return `${assumeStartTime ? 'modified the start time and ' : ''}${verb} this request ${createdDuration}`;
}

type Look = { verb: string; Icon: Glyph; background: string; color: string };

const submitted: Look = {
  verb: 'submitted',
  Icon: ChevronCircleDown,
  background: colors.levels.elevated,
  color: colors.text.muted,
};

function getLook({ state, promotedAccessListTitle }: UiAccessRequestReview): Look {
  const onSuccess = { background: colors.success.main, color: colors.light };
  if (state === 'APPROVED') return { verb: 'approved', Icon: CircleCheck, ...onSuccess };
  if (state === 'DENIED') {
    return { verb: 'denied', Icon: CircleCross, background: colors.error.main, color: colors.light };
  }
  const isPromoted = state === 'PROMOTED' && promotedAccessListTitle !== '';
  return isPromoted ? { verb: 'promoted', Icon: ArrowFatLinesUp, ...onSuccess } : submitted;
}

type EntryProps = { author: string; display: UserDisplay | undefined; look: Look; children: ReactNode };

function Entry({ author, display, look: { Icon, background, color }, children }: EntryProps) {
  return (
    <Flex alignItems="center" gap={3}>
      <Badge style={{ background }}>
        <Icon size={26} color={color} />
      </Badge>
      <Box minWidth={0}>
        <PersonName name={author} display={display} /> {children}
      </Box>
    </Flex>
  );
}

function Suggestions({ accessLists }: { accessLists: readonly UiAccessList[] }) {
  return (
    <Flex alignItems="flex-start" gap={3}>
      <Badge style={{ background: colors.levels.sunken }}>
        <VarnekGearIcon size={32} />
      </Badge>
      <Box>
        <Text whiteSpace="normal">
          <Text as="span" bold color="brand">
            Varnek
          </Text>{' '}
          identified {accessLists.length} access lists which grants similar requested resources:
        </Text>
        {accessLists.map(({ id, title }) => (
          <Label key={id} kind="secondary" mr={1}>
            {title}
          </Label>
        ))}
      </Box>
    </Flex>
  );
}
