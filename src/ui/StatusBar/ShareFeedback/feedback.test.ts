import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type FeedbackFormValues, getEmailFromUserName, sendFeedback } from './feedback';

const values: FeedbackFormValues = {
  email: 'ines@halden.example',
  company: '',
  feedback: 'More cats',
  newsletterEnabled: true,
  salesContactEnabled: false,
};
const bodies: string[] = [];
const server = createServer(async (request, response) => {
  bodies.push(await text(request));
  response.statusCode = request.url === '/full' ? 507 : 200;
  response.end(request.url === '/full' ? 'The box is full' : 'Thank you');
});
let address: string;
beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => void server.close());

test('feedback arrives field by field, and a refusal says why', async () => {
  expect(await sendFeedback(address, values, { platform: 'linux' })).toBe('Thank you');
  const fields = [...(bodies[0] ?? '').matchAll(/name="([^"]+)"\r\n\r\n(.*)\r\n/g)].map(
    ([, ...field]) => field,
  );
  expect(fields).toEqual([
    ['OS', 'c-linux'],
    ['email', 'ines@halden.example'],
    ['company', ''],
    ['use-case', 'More cats'],
    ['newsletter-opt-in', 'y'],
    ['sales-opt-in', 'n'],
  ]);
  const refused = sendFeedback(`${address}/full`, values, { platform: 'linux' });
  await expect(refused).rejects.toThrow('The box is full');
});

test('a suggestion over 200 characters is never sent', async () => {
  const before = bodies.length;
  const send = (length: number) =>
    sendFeedback(address, { ...values, feedback: 'x'.repeat(length) }, { platform: 'linux' });
  await expect(send(201)).rejects.toThrow('FEEDBACK_TOO_LONG_ERROR');
  await send(200);
  expect(bodies).toHaveLength(before + 1);
});

test('only a user name that is an address fills the field', () => {
  expect(['ines', 'ines@halden.example', 'i nes@halden', undefined].map(getEmailFromUserName)).toEqual([
    '',
    'ines@halden.example',
    '',
    '',
  ]);
});
