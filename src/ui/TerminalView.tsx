import { FitAddon } from '@xterm/addon-fit';
import { Terminal } from '@xterm/xterm';
import '@xterm/xterm/css/xterm.css';
import { useEffect, useRef } from 'react';
import { getErrorMessage } from '#common/error';
import type { PtyCommand } from '#src/bridge/link/ptyCommands';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import type { PtyProcessHandle } from '#src/bridge/page/ptyServiceClient';

type TerminalViewProps = { bridge: BridgeGlobals; command: PtyCommand; isVisible: boolean };

/** Runs a command in a terminal for as long as the view is there. */
export default function TerminalView({ bridge, command, isVisible }: TerminalViewProps) {
  const container = useRef<HTMLDivElement>(null);
  const terminal = useRef<Terminal>(null);

  useEffect(() => {
    if (!container.current) return;
    const { configService, openTerminalContextMenu } = bridge.mainProcessClient;
    const emulator = new Terminal({
      fontFamily: configService.get('terminal.fontFamily').value,
      fontSize: configService.get('terminal.fontSize').value,
      scrollback: 10_000,
    });
    terminal.current = emulator;
    const fit = new FitAddon();
    emulator.loadAddon(fit);
    emulator.open(container.current);
    fit.fit();
    container.current.oncontextmenu = (event) => {
      event.preventDefault();
      openTerminalContextMenu();
    };
    const observer = new ResizeObserver(() => fit.fit());
    observer.observe(container.current);

    const closed = new AbortController();
    runCommand(bridge, command, emulator, closed.signal).catch((error) =>
      emulator.writeln(`\r\n${getErrorMessage(error)}`),
    );
    return () => {
      closed.abort();
      observer.disconnect();
      emulator.dispose();
    };
  }, [bridge, command]);

  useEffect(() => {
    if (isVisible) terminal.current?.focus();
  }, [isVisible]);

  return <div ref={container} className="terminal-view" hidden={!isVisible} />;
}

async function runCommand(
  { ptyServiceClient }: BridgeGlobals,
  command: PtyCommand,
  emulator: Terminal,
  closed: AbortSignal,
): Promise<void> {
  const { process } = await ptyServiceClient.createPtyProcess(command);
  if (closed.aborted) return process.dispose();
  closed.addEventListener('abort', () => process.dispose());
  join(process, emulator);
  process.start(emulator.cols, emulator.rows);
}

function join(process: PtyProcessHandle, emulator: Terminal): void {
  // The process is slowed down to what the emulator reads.
  process.onData((data) => new Promise((resolve) => emulator.write(data, resolve)));
  process.onExit(({ exitCode, signal }) =>
    emulator.writeln(`\r\n[exited with ${signal ? `signal ${signal}` : `code ${exitCode}`}]`),
  );
  process.onStartError((message) => emulator.writeln(message));
  emulator.onData((data) => process.write(data));
  emulator.onResize(({ cols, rows }) => process.resize(cols, rows));
}
