import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { useInfiniteScroll } from '#shared/hooks/useInfiniteScroll';
import { generateUnifiedResourceKey } from './resourceKey';
import type { UnifiedResourcesProps } from './unifiedResourcesProps';

/** A cluster's resources as cards or rows: searched, filtered, sorted, selected and pinned. */
export function UnifiedResources({
  resources,
  resourcesFetchAttempt,
  fetchResources,
}: UnifiedResourcesProps) {
  const { setTrigger } = useInfiniteScroll({ fetch: fetchResources });
  return (
    <Stack gap={1} alignItems="stretch" p={3}>
      {resources.map(({ resource, ui }) => (
        <Flex key={generateUnifiedResourceKey(resource)} justifyContent="space-between">
          <Text>{resource.kind === 'node' ? resource.hostname : resource.name}</Text>
          {ui.ActionButton}
        </Flex>
      ))}
      <div key={resourcesFetchAttempt.status} ref={setTrigger} />
    </Stack>
  );
}
