import { type MouseEvent, useState } from 'react';
import { Flex } from '#design/Flex';
import { Link } from '#design/Link';
import { TextWithWarning } from '../TextWithWarning';

interface UnreachableClusterHelperProps {
  error: string;
  onRetry(): void;
}

/** Why nothing is known of a cluster. Its links stand within the label of a choice, which they leave alone. */
export function UnreachableClusterHelper({ error, onRetry }: UnreachableClusterHelperProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const withoutChoosing = (action: () => void) => (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    action();
  };
  return (
    <Flex as="span" flexDirection="column">
      <TextWithWarning text="Version unavailable · Cluster is unreachable." />
      {isExpanded && <span style={{ overflowWrap: 'anywhere' }}>{error}</span>}
      <Flex as="span" gap={2}>
        <Link href="#" onClick={withoutChoosing(() => setIsExpanded(!isExpanded))}>
          {isExpanded ? 'Show Less' : 'Show More'}
        </Link>
        <Link href="#" onClick={withoutChoosing(onRetry)}>
          Retry
        </Link>
      </Flex>
    </Flex>
  );
}
