import { type ReactNode, useCallback } from 'react';
import { ButtonBorder, ButtonPrimary } from '#design/Button';
import { useCart, useIsRequestStarted } from '../../hooks/useCart';
import { useWorkspaceContext } from '../../hooks/useWorkspaceContext';
import type { PendingAccessRequest } from '../../services/accessRequests/pendingAccessRequest';
import type { UnifiedResource } from '../../services/resources/unifiedResource';
import { buttonWidth } from './actionButton';

interface RequestableActionProps {
  listed: UnifiedResource;
  /** The user can't use it as it is. */
  needsRequest: boolean;
  /** The way to connect. */
  children: ReactNode;
}

/** Adds the resource to the cart or takes it out, where it can't be used or the user has begun to fill the cart. */
export function RequestableAction({ listed, needsRequest, children }: RequestableActionProps) {
  const { accessRequestsService } = useWorkspaceContext();
  const { uri } = listed.resource;
  const name = listed.kind === 'server' ? listed.resource.hostname : listed.resource.name;
  const isAdded = useCart(
    useCallback((cart: PendingAccessRequest) => cart.kind === 'resource' && cart.resources.has(uri), [uri]),
  );
  const isRequestStarted = useIsRequestStarted();
  if (!needsRequest && !isRequestStarted) return children;

  const request = isRequestStarted ? '+ Add to request' : '+ Request access';
  const Button = isAdded ? ButtonPrimary : ButtonBorder;
  return (
    <Button
      size="small"
      textTransform="none"
      width={buttonWidth}
      data-prominent={isAdded || undefined}
      aria-label={isAdded ? `Remove ${name} from request` : `${request}: ${name}`}
      onClick={() => void accessRequestsService.addOrRemoveResource(listed)}
    >
      {isAdded ? 'Remove' : request}
    </Button>
  );
}
