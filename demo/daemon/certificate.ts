import { generateKeyPair, sign } from 'node:crypto';
import { promisify } from 'node:util';

/** A private key and the certificate that it signed itself, both as PEM text. */
export type KeyPair = { privateKey: string; certificate: string };

const validDays = 365;

/** Makes a throw-away certificate for "localhost". Its structure is that of RFC 5280, section 4.1. */
export async function makeCertificate(): Promise<KeyPair> {
  const { publicKey, privateKey } = await promisify(generateKeyPair)('rsa', { modulusLength: 2048 });
  const now = new Date();
  const name = sequence(der(0x31, sequence(oid('550403'), der(0x0c, Buffer.from('localhost')))));
  const algorithm = sequence(oid('2a864886f70d01010b'), der(0x05));
  const content = sequence(
    der(0xa0, integer(2)),
    integer(0),
    algorithm,
    name,
    sequence(time(now), time(new Date(now.getTime() + validDays * 24 * 60 * 60 * 1000))),
    name,
    publicKey.export({ type: 'spki', format: 'der' }),
    der(0xa3, sequence(isAuthority, mayBeUsedForTls, isForLocalhost)),
  );
  const certificate = sequence(content, algorithm, bits(0, sign('sha256', content, privateKey)));
  return {
    privateKey: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    certificate: toPem(certificate),
  };
}

const critical = der(0x01, Buffer.of(0xff));
const isAuthority = sequence(oid('551d13'), critical, der(0x04, sequence(critical)));
// Digital signature, key encipherment and certificate signing: bits 0, 2 and 5 from the left.
const mayBeUsedForTls = sequence(oid('551d0f'), critical, der(0x04, bits(2, Buffer.of(0b10100100))));
const isForLocalhost = sequence(oid('551d11'), der(0x04, sequence(der(0x82, Buffer.from('localhost')))));

/** One element of the DER encoding: its tag, the length of its content, the content. */
function der(tag: number, ...parts: Uint8Array[]): Buffer {
  const content = Buffer.concat(parts);
  const { length } = content;
  const size = length < 0x80 ? [length] : [0x82, length >> 8, length & 0xff];
  return Buffer.concat([Buffer.of(tag, ...size), content]);
}

function sequence(...parts: Uint8Array[]): Buffer {
  return der(0x30, ...parts);
}

function integer(value: number): Buffer {
  return der(0x02, Buffer.of(value));
}

function oid(encoded: string): Buffer {
  return der(0x06, Buffer.from(encoded, 'hex'));
}

function bits(unusedBits: number, value: Uint8Array): Buffer {
  return der(0x03, Buffer.of(unusedBits), value);
}

function time(date: Date): Buffer {
  return der(
    0x17,
    Buffer.from(
      `${date
        .toISOString()
        .replace(/[-:T]|\.\d+/g, '')
        .slice(2)}`,
    ),
  );
}

function toPem(certificate: Buffer): string {
  const lines = certificate.toString('base64').match(/.{1,64}/g) ?? [];
  return ['-----BEGIN CERTIFICATE-----', ...lines, '-----END CERTIFICATE-----', ''].join('\n');
}
