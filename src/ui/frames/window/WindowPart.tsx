import type { ReactNode } from 'react';
import { ButtonIcon } from '#design/Button';
import { Warning } from '#design/Icon';
import { HoverTooltip } from '#design/Tooltip';
import { CatchError, lastResort } from '../../CatchError';

/** One part of what surrounds the tabs. When it can't be drawn, the others and all sessions go on. */
export function WindowPart({ children }: { children: ReactNode }) {
  return (
    <CatchError
      renderFailure={(message, retry) => (
        <HoverTooltip
          tipContent={
            <>
              Click to bring this part of the window back. It has failed: {message}
              <br />
              {lastResort}
            </>
          }
        >
          <ButtonIcon aria-label="Bring this part of the window back" onClick={retry}>
            <Warning size="medium" color="error.main" />
          </ButtonIcon>
        </HoverTooltip>
      )}
    >
      {children}
    </CatchError>
  );
}
