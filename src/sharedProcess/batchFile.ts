/**
 * The arguments with which Windows' shell runs a batch file. It would take a part of a name from a cluster for a command,
 * unless the name is quoted; and what still has a meaning within quotes is refused.
 */
export function getBatchFileArguments(file: string, args: string[]): string {
  const words = [file, ...args];
  // A variable can begin in one word and end in another.
  if (/["\r\n]|%[^%]+%/.test(words.join(' ')))
    throw new Error(`${file} can't be given ${JSON.stringify(args)}.`);
  // The program behind the batch file would take the last backslash for a part of the quote.
  const quoted = words.map((word) => `"${word.replace(/\\+$/, '$&$&')}"`);
  return `/d /v:off /s /c "${quoted.join(' ')}"`;
}
