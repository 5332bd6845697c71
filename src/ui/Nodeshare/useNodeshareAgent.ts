import type { RootClusterUri } from '#common/uri/routing';
import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from '../hooks/useAppContext';
import type { NodeshareAgent } from '../services/nodeshare/nodeshareAgent';

/** The agent that shares this computer with the cluster; the caller is drawn again with each change of it. */
export function useNodeshareAgent(rootClusterUri: RootClusterUri): NodeshareAgent {
  return useStore(useAppContext().nodeshareAgents.get(rootClusterUri));
}
