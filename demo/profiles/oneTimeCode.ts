import { createHmac } from 'node:crypto';

const periodMs = 30_000;
const base32Digits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

/** The six digits that every authenticator app shows for a secret at a time. */
export function makeOneTimeCode(secret: string, time = Date.now()): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(Math.floor(time / periodMs)));
  const hash = createHmac('sha1', decodeBase32(secret)).update(counter).digest();
  const start = (hash.at(-1) ?? 0) & 0xf;
  const number = hash.readUInt32BE(start) & 0x7fffffff;
  return String(number % 1_000_000).padStart(6, '0');
}

/** Accepts the codes before and after the current one, too: clocks differ, and people type slowly. */
export function isOneTimeCode(typed: string, secret: string): boolean {
  const code = typed.replace(/\s/g, '');
  return [-periodMs, 0, periodMs].some((offset) => makeOneTimeCode(secret, Date.now() + offset) === code);
}

function decodeBase32(text: string): Buffer {
  const bits = [...text].map((digit) => base32Digits.indexOf(digit).toString(2).padStart(5, '0')).join('');
  const bytes = bits.match(/.{8}/g) ?? [];
  return Buffer.from(bytes.map((byte) => Number.parseInt(byte, 2)));
}
