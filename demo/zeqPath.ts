import path from 'node:path';

/** The program that runs here, for those who start another command of it. */
export const zeqPath = path.resolve(process.argv[1] ?? 'zeq');
