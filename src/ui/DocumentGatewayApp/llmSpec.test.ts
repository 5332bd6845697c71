import { expect, test } from 'vitest';
import { envLinesToText, getLlmSpec } from './llmSpec';

test.each([
  [
    'linux',
    '# Required when the endpoint is served by Amazon Bedrock.\nexport CLAUDE_CODE_DISABLE_EXPERIMENTAL_BETAS=1\n',
  ],
  ['win32', '$env:ANTHROPIC_BASE_URL = "http://127.0.0.1:4000"\n'],
] as const)('the variables can be pasted into a shell of %s', (platform, lines) => {
  const { envLines = [] } = getLlmSpec('', 'bedrock', 'http://127.0.0.1:4000', platform);
  expect(envLinesToText(envLines)).toContain(lines);
});
