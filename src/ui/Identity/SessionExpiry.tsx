import { formatDistanceToNowStrict } from 'date-fns';
import { Flex } from '#design/Flex';
import { Clock } from '#design/Icon';
import { P3 } from '#design/Text';

export function SessionExpiry({ validUntil }: { validUntil: Date }) {
  return (
    <Flex gap={2} alignItems="center">
      <Clock size="small" />
      <P3 m={0}>
        {validUntil.getTime() < Date.now() ? (
          'Session expired.'
        ) : (
          <>
            Session expires{' '}
            <span title={validUntil.toLocaleString()} style={{ textDecoration: 'underline dotted' }}>
              {formatDistanceToNowStrict(validUntil, { addSuffix: true })}
            </span>
            .
          </>
        )}
      </P3>
    </Flex>
  );
}
