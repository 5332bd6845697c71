import type { ReactNode } from 'react';
import type { Platform } from '#common/runtimeSettings';
import { Flex } from '#design/Flex';
import { Indicator } from '#design/Indicator';
import { Text } from '#design/Text';
import type { Gateway } from '#gen/varnek/lib/orvane/v1/gateway';
import { TextSelectCopy } from '#shared/components/CopyBox';
import type { Attempt } from '#shared/libs/attempt';
import { AttemptAlert } from '../DocumentGateway/AttemptAlert';
import { AuthenticatedProxyNote } from '../DocumentGateway/AuthenticatedProxyNote';
import { TUNNEL_DOCUMENTATION_URL } from '../documentation';
import { LlmInstructions } from './LlmInstructions';
import { getLlmSpec } from './llmSpec';

export type LlmDetails = { llmFormat: string; llmProvider: string };

type GatewayContent = { title: string; body: ReactNode; footer?: ReactNode };

/** Explains how to reach an application, in words that depend on its protocol. */
export function getGatewayContent(
  { protocol, localAddress, localPort }: Gateway,
  details: Attempt<LlmDetails>,
  platform: Platform,
): GatewayContent {
  const address = `${localAddress}:${localPort}`;
  const footer = <AuthenticatedProxyNote documentationUrl={TUNNEL_DOCUMENTATION_URL} />;
  switch (protocol) {
    case 'MCP':
      return {
        title: 'MCP Server Connection',
        body: (
          <AddressInstructions
            text={'Access the MCP server with a streamable-HTTP-compatible client like "mcp-remote" at:'}
            address={`http://${address}`}
          />
        ),
        footer,
      };
    case 'LLM':
      return getLlmContent(details, `http://${address}`, platform);
    default:
      return {
        title: 'App Connection',
        body: (
          <AddressInstructions
            text="Access the app at:"
            address={protocol === 'HTTP' ? `http://${address}` : address}
          />
        ),
        footer,
      };
  }
}

function getLlmContent(details: Attempt<LlmDetails>, address: string, platform: Platform): GatewayContent {
  if (details.status === 'success') {
    const spec = getLlmSpec(details.data.llmFormat, details.data.llmProvider, address, platform);
    return { title: `${spec.name} Inference Endpoint Connection`, body: <LlmInstructions spec={spec} /> };
  }
  return {
    title: 'Inference Endpoint Connection',
    body:
      details.status === 'error' ? (
        <AttemptAlert attempt={details}>Could not fetch the app details</AttemptAlert>
      ) : (
        <Flex justifyContent="center">
          <Indicator />
        </Flex>
      ),
  };
}

function AddressInstructions({ text, address }: { text: string; address: string }) {
  return (
    <Flex flexDirection="column" gap={1}>
      <Text>{text}</Text>
      <TextSelectCopy text={address} bash={false} />
    </Flex>
  );
}
