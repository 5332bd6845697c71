/**
 * The arguments with which Windows' shell runs a batch file. It would take a part of a name from a cluster for a command,
 * unless the name is quoted; and what still has a meaning within quotes is refused.
 */
export function getBatchFileArguments(file: string, args: string[]): string {
  const words = [file, ...args].map((word) => {
    if (/["\r\n]|%[^%]+%/.test(word)) throw new Error(`${file} can't be given ${JSON.stringify(word)}.`);
    // The program behind the batch file would take the last backslash for a part of the quote.
    return `"${word.replace(/\\+$/, '$&$&')}"`;
  });
  return `/d /v:off /s /c "${words.join(' ')}"`;
}
