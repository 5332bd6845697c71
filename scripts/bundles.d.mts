export function buildShellScripts(): Promise<void>;
