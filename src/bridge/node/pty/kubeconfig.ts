import path from 'node:path';
import type { Shell } from '#common/runtimeSettings';
import type { Environment } from './shellEnvironment';

/** Start files of our own for shells. The build puts them beside the programs. */
const startFilesDir = path.join(import.meta.dirname, 'startFiles');

type ShellStart = { args: string[]; env: Environment };

/**
 * Lets a shell keep the cluster that it is started for. The user's start files often set `KUBECONFIG`, too, and would
 * lead `kubectl` to another cluster than the tab names; so it is set once more after them. Shells that aren't known
 * here only have it in their environment.
 */
export function keepKubeconfig(
  { binName }: Pick<Shell, 'binName'>,
  inherited: Environment,
  requested: Environment,
): ShellStart {
  const env = { ...inherited, ...requested };
  if (!requested.KUBECONFIG) return { args: [], env };
  const withValue = { ...env, LUMIO_KUBECONFIG: requested.KUBECONFIG };
  // On Windows names have an ending, and come in capital letters, too.
  const shell = binName.toLowerCase().replace(/\.exe$/, '');
  switch (shell) {
    case 'bash':
      return { args: ['--rcfile', path.join(startFilesDir, 'bashrc')], env: withValue };
    case 'zsh':
      return {
        args: [],
        env: { ...withValue, LUMIO_ZDOTDIR: env.ZDOTDIR ?? '', ZDOTDIR: path.join(startFilesDir, 'zsh') },
      };
    case 'fish':
      return {
        args: ['--init-command', 'set -gx KUBECONFIG $LUMIO_KUBECONFIG; set -e LUMIO_KUBECONFIG'],
        env: withValue,
      };
    case 'sh':
    case 'dash':
    case 'ksh':
      return {
        args: [],
        env: {
          ...withValue,
          LUMIO_ENV: env.ENV ?? (shell === 'ksh' ? '$HOME/.kshrc' : ''),
          ENV: path.join(startFilesDir, 'shrc'),
        },
      };
    case 'pwsh':
    case 'powershell':
      return {
        args: [
          '-NoExit',
          '-Command',
          '$env:KUBECONFIG = $env:LUMIO_KUBECONFIG; $env:LUMIO_KUBECONFIG = $null',
        ],
        env: withValue,
      };
    default:
      return { args: [], env };
  }
}
