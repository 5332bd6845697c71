import { Text } from '#design/Text';
import { TextSelectCopyMulti } from '#shared/components/CopyBox';
import { envLinesToText, type LlmSpec } from './llmSpec';

export function LlmInstructions({ spec }: { spec: LlmSpec }) {
  const { clientLabel, envLines, runNote, runCommand } = spec;
  return (
    <>
      <Text>
        Point your {clientLabel} at the local proxy. Every request is authenticated and audited by Varnek,
        which also injects the provider API key - so no real key is needed locally.
      </Text>
      {envLines && <TextSelectCopyMulti bash={false} lines={[{ text: envLinesToText(envLines) }]} />}
      {runNote && <Text>{runNote}</Text>}
      <TextSelectCopyMulti bash={false} lines={[{ text: runCommand }]} />
    </>
  );
}
