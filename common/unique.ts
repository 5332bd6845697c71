const urlAlphabet = 'useandom-26T198340PX75pxJACKVERYMINDBUSHWOLF_GQZbfghjklqvwyzrict';

/** A short random name that fits into a URL. It is no secret. */
export function unique(): string {
  const characters = Array.from(
    { length: 21 },
    () => urlAlphabet[Math.floor(Math.random() * urlAlphabet.length)],
  );
  return characters.join('');
}
