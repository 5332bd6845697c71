/**
 * With these variables, programs believe that they run in another terminal, or inside another shell, editor, screen or
 * tmux. Some then hide the addresses of links, send pictures that only the other terminal can show, or don't notice when
 * the window is resized. Vim reads Neovim's files, and bash calls prompt functions that only the other shell has.
 */
export const outerTerminalVars = [
  'COLORS',
  'COLUMNS',
  'GHOSTTY_RESOURCES_DIR',
  'ITERM_SESSION_ID',
  'KITTY_PID',
  'KITTY_WINDOW_ID',
  'KONSOLE_VERSION',
  'LC_TERMINAL',
  'LINES',
  'NVIM',
  'PROMPT_COMMAND',
  'SHLVL',
  'STY',
  'TERM_PROGRAM',
  'TMUX',
  'TMUX_PANE',
  'VIM',
  'VIMRUNTIME',
  'VIM_TERMINAL',
  'VTE_VERSION',
  'WEZTERM_EXECUTABLE',
  'WEZTERM_PANE',
  'WEZTERM_UNIX_SOCKET',
  'WINDOW',
  'WT_SESSION',
];

/**
 * Leaves out what the terminal has set in which the application was started. Users may set the same variables in their
 * start-up files; these are read afterwards, and reach the application's own terminals.
 */
export function withoutOuterTerminal(env: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  return Object.fromEntries(Object.entries(env).filter(([name]) => !outerTerminalVars.includes(name)));
}
