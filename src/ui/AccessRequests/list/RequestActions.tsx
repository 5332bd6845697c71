import { ButtonBorder, ButtonIcon } from '#design/Button';
import { Flex } from '#design/Flex';
import { Info } from '#design/Icon';
import { useMenuButton } from '#design/Menu';
import { Popover } from '#design/Popover';
import { theme } from '#design/theme';
import type { RequestFlags } from '../../services/accessRequests/requestFlags';
import type { UiAccessRequest } from '../../services/accessRequests/uiAccessRequest';
import { AssumeButton } from '../request/AssumeButton';
import { PromotedMessage } from '../request/PromotedMessage';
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
      {flags.isPromoted && <PromotedInfo request={request} flags={flags} access={access} />}
      <ButtonBorder size="small" onClick={view}>
        View
      </ButtonBorder>
    </Flex>
  );
}

function PromotedInfo({ request, flags, access }: Pick<RequestActionsProps, 'request' | 'flags' | 'access'>) {
  const { buttonProps, menuProps, close } = useMenuButton();
  return (
    <>
      <ButtonIcon {...buttonProps} title="About the promotion">
        <Info size="medium" />
      </ButtonIcon>
      <Popover
        {...menuProps}
        anchorOrigin={topRight}
        transformOrigin={topRight}
        popoverCss={{ padding: theme.space[4], maxWidth: 480 }}
        trapFocus
      >
        <PromotedMessage
          request={request}
          self={flags.ownRequest}
          assumeAccessList={() => {
            close();
            void access.assumeAccessList();
          }}
        />
      </Popover>
    </>
  );
}

const topRight = { vertical: 'top', horizontal: 'right' } as const;
