import { Flex } from '#design/Flex';
import { styledWith } from '#design/styleProps';
import { H3, Text } from '#design/Text';
import { theme } from '#design/theme';
import type { AccessRequestReviewer } from '../../services/accessRequests/uiAccessRequest';
import { PersonLines } from './personNames';
import { StateDot } from './requestState';

const Heading = styledWith(H3)({
  marginBottom: theme.space[2],
  paddingBottom: theme.space[2],
  borderBottom: `1px solid ${theme.colors.interactive.tonal.neutral[1]}`,
});

const Row = styledWith(Flex)({
  alignItems: 'center',
  justifyContent: 'space-between',
  gap: theme.space[2],
  marginBottom: theme.space[2],
  padding: theme.space[2],
  border: `1px solid ${theme.colors.interactive.tonal.neutral[1]}`,
  borderRadius: theme.radii[2],
});

/** The reviewers of a request, each with the state of the review. */
export function RequestReviewers({ reviewers }: { reviewers: readonly AccessRequestReviewer[] }) {
  return (
    <section>
      <Heading>{reviewers.length > 0 ? 'Reviewers' : 'No Reviewers Yet'}</Heading>
      {reviewers.map(({ name, display, state }) => (
        <Row key={name}>
          <div style={{ minWidth: 0 }}>
            <PersonLines name={name} display={display} primaryTextProps={{ bold: true }} />
            {/* Not everybody can tell the colours of the dot apart. */}
            <Text typography="body4">{state}</Text>
          </div>
          <StateDot state={state} />
        </Row>
      ))}
    </section>
  );
}
