/** Reads "code 1" or "signal SIGKILL"; empty when neither is known. */
export function describeExit(code: number | null, signal: string | null): string {
  return [code === null ? '' : `code ${code}`, signal ? `signal ${signal}` : ''].filter(Boolean).join(' ');
}
