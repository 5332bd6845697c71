import type { ReactNode } from 'react';
import { announceContent } from '#design/announce';
import { ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { H1 } from '#design/Text';
import type { Attempt } from '#shared/libs/attempt';
import { AttemptAlert } from './AttemptAlert';

type GatewayPageProps = {
  title: string;
  disconnect(): void;
  disconnectAttempt: Attempt<unknown>;
  /** More buttons, before the one that closes the connection. */
  actions?: ReactNode;
  children: ReactNode;
};

/** The frame of a page that explains how to use a local proxy. */
export function GatewayPage({ title, disconnect, disconnectAttempt, actions, children }: GatewayPageProps) {
  return (
    <Flex flexDirection="column" gap={3} maxWidth={680} width="100%" height="fit-content" mx="auto" p={4}>
      <Flex alignItems="center" justifyContent="space-between" flexWrap="wrap" gap={3} mb={2}>
        <H1 ref={announceContent}>{title}</H1>
        <Flex gap={2}>
          {actions}
          <ButtonSecondary size="small" onClick={disconnect}>
            Close Connection
          </ButtonSecondary>
        </Flex>
      </Flex>
      <AttemptAlert attempt={disconnectAttempt}>Could not close the connection</AttemptAlert>
      {children}
    </Flex>
  );
}
