import { Flex } from '#design/Flex';
import { Text } from '#design/Text';
import { IconTooltip } from '#design/Tooltip';
import { getFormattedDurationTxt } from '../../services/accessRequests/durationTexts';
import type { UiAccessRequest } from '../../services/accessRequests/uiAccessRequest';

interface AccessDurationReviewProps {
  /** The start that the reviewer has chosen. */
  assumeStartTime: Date | undefined;
  accessRequest: UiAccessRequest;
}

/** How long the access would last if the request were approved now. */
export function AccessDurationReview({ assumeStartTime, accessRequest }: AccessDurationReviewProps) {
  const start = assumeStartTime ?? accessRequest.assumeStartTime ?? new Date();
  return (
    <Flex alignItems="center" gap={1}>
      <Text>
        <b>Access Duration: </b>
        {getFormattedDurationTxt({ start, end: accessRequest.expires })}
      </Text>
      <IconTooltip>How long the access will be granted for after approval.</IconTooltip>
    </Flex>
  );
}
