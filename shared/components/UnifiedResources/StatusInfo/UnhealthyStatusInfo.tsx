import { Danger } from '#design/Alert';
import { ButtonBorder } from '#design/Button';
import { Flex } from '#design/Flex';
import { BookOpenText, Warning } from '#design/Icon';
import { Indicator } from '#design/Indicator';
import { Stack } from '#design/Stack';
import { H3, P2, Text } from '#design/Text';
import { NextPageTrigger } from '#shared/components/NextPageTrigger';
import type { FetchAttempt, FetchOptions } from '#shared/libs/keyBasedPagination';
import type { CheckedResource, ResourceServer } from './resourceServer';
import { describeDatabaseServers } from './statusSentences';
import { UnhealthyServerList } from './UnhealthyServerList';

const texts = {
  db: { title: 'DB Connection Issue', servers: 'database services', guide: 'database-access' },
  kube_cluster: {
    title: 'Kubernetes Cluster Issue',
    servers: 'kubernetes clusters',
    guide: 'kubernetes-access',
  },
};

interface UnhealthyStatusInfoProps {
  resource: CheckedResource;
  fetch(options?: FetchOptions): void;
  attempt: FetchAttempt;
  /** The servers that have been loaded so far, including healthy ones. */
  servers?: ResourceServer[];
}

/** What is wrong with a resource, what to do about it, and which services can't reach it. */
export function UnhealthyStatusInfo({ resource, fetch, attempt, servers = [] }: UnhealthyStatusInfoProps) {
  const { servers: serversTitle, guide } = texts[resource.kind];
  const affected = servers.filter(({ targetHealth }) => targetHealth?.status !== 'healthy');

  return (
    <Stack gap={3} alignItems="stretch">
      <ConnectionHeader resource={resource} />
      {resource.kind === 'db' && affected.length > 0 && <StatusDescription servers={affected} />}
      <ButtonBorder
        as="a"
        href={`https://docs.varnek.example/docs/enroll-resources/${guide}/troubleshooting`}
        target="_blank"
        rel="noreferrer"
        size="large"
        intent="primary"
      >
        <BookOpenText size="small" mr={2} />
        Troubleshooting Guide
      </ButtonBorder>
      <H3>Affected Varnek {serversTitle}:</H3>
      {attempt.status === 'failed' && (
        <Danger primaryAction={{ content: 'Retry', onClick: () => fetch({ force: true }) }}>
          {attempt.statusText}
        </Danger>
      )}
      {attempt.status === 'success' && servers.length === 0 && (
        <Text bold>No Results. Try refreshing the page.</Text>
      )}
      {/* The list stays while more servers are loading, so that the panel keeps its scroll position. */}
      {attempt.status !== 'failed' && <UnhealthyServerList servers={affected} />}
      {attempt.status === 'processing' && <Indicator style={{ alignSelf: 'center' }} />}
      <NextPageTrigger attempt={attempt} fetch={fetch} />
    </Stack>
  );
}

export function ConnectionHeader({ resource }: { resource: CheckedResource }) {
  return (
    <Flex alignItems="center" gap={2}>
      <Warning size="small" />
      <H3>{texts[resource.kind].title}</H3>
    </Flex>
  );
}

export function StatusDescription({ servers }: { servers: ResourceServer[] }) {
  const sentences = describeDatabaseServers(servers);
  if (sentences.length === 1) return <P2>{sentences}</P2>;
  return (
    <ul style={{ margin: 0, paddingLeft: 24, listStyle: 'disc' }}>
      {sentences.map((sentence) => (
        <li key={sentence}>
          <P2>{sentence}</P2>
        </li>
      ))}
    </ul>
  );
}
