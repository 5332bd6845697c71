import { ButtonBorder } from '#design/Button';
import { Flex } from '#design/Flex';
import type { RequestFlags } from '../../services/accessRequests/requestFlags';
import type { UiAccessRequest } from '../../services/accessRequests/uiAccessRequest';
import { AssumeButton } from '../request/AssumeButton';
import { ButtonPromotedInfo } from '../request/ButtonPromotedInfo';
import type { useAssumeAccess } from '../useAssumeAccess';

interface RequestActionsProps {
  request: UiAccessRequest;
  flags: RequestFlags;
  access: ReturnType<typeof useAssumeAccess>;
  /** Puts the buttons below each other. */
  isNarrow: boolean;
  view(): void;
}

/** What the user can do with a request of the list. */
export function RequestActions({ request, flags, access, isNarrow, view }: RequestActionsProps) {
  return (
    <Flex
      flexDirection={isNarrow ? 'column' : 'row'}
      alignItems={isNarrow ? 'flex-end' : 'center'}
      justifyContent="flex-end"
      gap={1}
      style={{ whiteSpace: 'nowrap' }}
    >
      {flags.canAssume && (
        <AssumeButton
          size="small"
          assumeStartTime={request.assumeStartTime}
          isAssumed={flags.isAssumed}
          attempt={access.assumeRoleAttempt}
          onAssume={() => void access.assumeRole(request.id)}
        />
      )}
      {flags.isPromoted && (
        <ButtonPromotedInfo
          request={request}
          ownRequest={flags.ownRequest}
          assumeAccessList={() => void access.assumeAccessList()}
        />
      )}
      <ButtonBorder size="small" onClick={view}>
        View
      </ButtonBorder>
    </Flex>
  );
}
