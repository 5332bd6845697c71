import { type FormEvent, lazy, Suspense, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { ClusterMap } from '#common/clusterEvents';
import type { ConfigError } from '#common/config/configService';
import type { DeepLinkParseResult } from '#common/deepLink';
import { getErrorMessage, isAbortError } from '#common/error';
import { routing } from '#common/uri/routing';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { ListUnifiedResourcesRequest } from '#gen/varnek/lib/orvane/v1/resource_requests';
import type { Server } from '#gen/varnek/lib/orvane/v1/server';
import type { PtyCommand } from '#src/bridge/link/ptyCommands';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import { followClusters } from './clusters';
import { createZeqdEventsHandlers, logIn, loginFields, type Question, Questions } from './questions';

/** The emulator is most of the page's script, and nothing of it is needed to show the clusters. */
const TerminalView = lazy(() => import('./TerminalView'));

type Tab = { id: string; title: string; rootClusterUri: string; command: PtyCommand };

/** Shows that every layer works, until the interface takes this place. */
export function App({ bridge }: { bridge: BridgeGlobals }) {
  const { mainProcessClient, zeqClient } = bridge;
  const [clusters, setClusters] = useState<ClusterMap>(new Map());
  const [servers, setServers] = useState<Server[]>([]);
  const [openQuestions, setOpenQuestions] = useState<Question[]>([]);
  const [tabs, setTabs] = useState<Tab[]>([]);
  const [chosenTab, setChosenTab] = useState<string>();
  // A tab also goes when its cluster is logged out.
  const activeTab = (tabs.find(({ id }) => id === chosenTab) ?? tabs.at(-1))?.id;
  const [message, setMessage] = useState('');
  const questions = useMemo(() => new Questions(setOpenQuestions), []);

  /** Runs what the user asked for and says what went wrong. */
  const attempt = useCallback(async (action: () => Promise<unknown>): Promise<void> => {
    setMessage('');
    try {
      await action();
    } catch (error) {
      if (!isAbortError(error)) setMessage(getErrorMessage(error));
    }
  }, []);

  useEffect(() => {
    const { mainProcessClient } = bridge;
    bridge.setupZeqdEventContextBridgeService(createZeqdEventsHandlers(bridge, questions));
    const stopFollowing = followClusters(mainProcessClient, setClusters);
    const lifecycle = mainProcessClient.registerClusterLifecycleHandler(({ op, uri }) => {
      if (op === 'will-logout' || op === 'will-forget-cluster') {
        setTabs((open) => open.filter((tab) => tab.rootClusterUri !== uri));
        setServers((shown) => shown.filter((server) => !routing.belongsToProfile(uri, server.uri)));
      }
    });
    const links = mainProcessClient.subscribeToDeepLinkLaunch((link) => setMessage(describeLink(link)));
    void attempt(async () => {
      await mainProcessClient.syncRootClusters();
      const configError = mainProcessClient.configService.getConfigError();
      if (configError) throw new Error(`Some settings are not in effect:\n${describe(configError)}`);
    }).then(() => mainProcessClient.signalUserInterfaceReadiness({ success: true }));
    return () => {
      stopFollowing();
      lifecycle.cleanup();
      links.cleanup();
    };
  }, [bridge, questions, attempt]);

  async function showServers({ uri }: Cluster): Promise<void> {
    const request = ListUnifiedResourcesRequest.create({ clusterUri: uri, kinds: ['node'], limit: 50 });
    const { response } = await zeqClient.listUnifiedResources(request);
    const listed = response.resources.flatMap(({ resource }) =>
      resource.oneofKind === 'server' ? resource.server : [],
    );
    setServers((shown) => [
      ...shown.filter((server) => !routing.belongsToProfile(uri, server.uri)),
      ...listed,
    ]);
  }

  async function askToLogIn(cluster: Cluster): Promise<void> {
    const login = await questions.ask(`Log in to ${cluster.proxyHost}.`, loginFields, () => {});
    if (!login) return;
    await logIn(zeqClient, cluster.uri, login);
    await mainProcessClient.syncCluster(routing.ensureClusterUri(cluster.uri));
  }

  function openTab(title: string, cluster: Cluster, command: PtyCommand): void {
    const tab = { id: crypto.randomUUID(), title, rootClusterUri: cluster.uri, command };
    setTabs((open) => [...open, tab]);
    setChosenTab(tab.id);
  }

  function closeTab(): void {
    setTabs(tabs.filter(({ id }) => id !== activeTab));
  }

  function openShell(cluster: Cluster): void {
    const shellId = mainProcessClient.configService.get('terminal.shell').value;
    openTab(shellId, cluster, { ...clusterOfCommand(cluster), kind: 'pty.shell', shellId });
  }

  function openServer(server: Server): void {
    const ids = routing.parseServerUri(server.uri)?.params;
    const cluster = clusters.get(routing.ensureRootClusterUri(server.uri));
    if (!ids || !cluster) return;
    const login = server.logins[0];
    openTab(server.hostname, cluster, { ...clusterOfCommand(cluster), ...ids, kind: 'pty.zeq-login', login });
  }

  const newestQuestion = openQuestions.at(-1);
  return (
    <>
      <nav inert={newestQuestion !== undefined}>
        <p role="status">{message}</p>
        {[...clusters.values()]
          .filter(({ leaf }) => !leaf)
          .map((cluster) => {
            const uri = routing.ensureRootClusterUri(cluster.uri);
            return (
              <section key={uri} aria-label={cluster.proxyHost}>
                <h2>
                  {cluster.name || cluster.proxyHost}
                  <small>{cluster.connected ? cluster.loggedInUser?.name : 'Not logged in'}</small>
                </h2>
                {cluster.connected ? (
                  <>
                    <button type="button" onClick={() => attempt(() => showServers(cluster))}>
                      Servers
                    </button>
                    <button type="button" onClick={() => openShell(cluster)}>
                      Terminal
                    </button>
                    <button type="button" onClick={() => attempt(() => mainProcessClient.syncCluster(uri))}>
                      Refresh
                    </button>
                    <button type="button" onClick={() => attempt(() => mainProcessClient.logout(uri))}>
                      Log out
                    </button>
                  </>
                ) : (
                  <button type="button" onClick={() => attempt(() => askToLogIn(cluster))}>
                    Log in
                  </button>
                )}
                <button type="button" onClick={() => attempt(() => mainProcessClient.forgetCluster(uri))}>
                  Forget
                </button>
                <ul>
                  {servers
                    .filter((server) => routing.belongsToProfile(uri, server.uri))
                    .map((server) => (
                      <li key={server.uri}>
                        <button type="button" onClick={() => openServer(server)}>
                          {server.hostname}
                        </button>
                      </li>
                    ))}
                </ul>
              </section>
            );
          })}
        <form
          autoComplete="off"
          onSubmit={(event) => {
            const { address } = readForm(event);
            void attempt(() => mainProcessClient.addCluster(address ?? ''));
          }}
        >
          <input name="address" placeholder="proxy.example:443" aria-label="Address of a cluster" required />
          <button type="submit">Add</button>
        </form>
      </nav>
      <main inert={newestQuestion !== undefined}>
        <div role="tablist">
          {tabs.map(({ id, title }) => (
            <button
              key={id}
              type="button"
              role="tab"
              aria-selected={id === activeTab}
              onClick={() => setChosenTab(id)}
            >
              {title}
            </button>
          ))}
          {activeTab && (
            <button type="button" onClick={closeTab}>
              Close tab
            </button>
          )}
        </div>
        <div className="terminals">
          {tabs.map(({ id, command }) => (
            <Suspense key={id}>
              <TerminalView bridge={bridge} command={command} isVisible={id === activeTab} />
            </Suspense>
          ))}
        </div>
      </main>
      {openQuestions.map((question) => (
        <QuestionDialog key={question.id} question={question} isNewest={question === newestQuestion} />
      ))}
    </>
  );
}

/** Stands above everything else, which takes neither keys nor clicks meanwhile. */
function QuestionDialog({ question, isNewest }: { question: Question; isNewest: boolean }) {
  const dialog = useRef<HTMLDialogElement>(null);
  const [lastFocus] = useState(() => document.activeElement);
  useEffect(() => {
    // What somebody is typing elsewhere must not become the answer.
    const isTyping = lastFocus?.matches('input, textarea');
    const first = dialog.current?.querySelector<HTMLElement>('input, button');
    (isTyping ? dialog.current : first)?.focus();
    return () => {
      if (lastFocus instanceof HTMLElement) lastFocus.focus();
    };
  }, [lastFocus]);

  return (
    <dialog
      ref={dialog}
      open
      inert={!isNewest}
      tabIndex={-1}
      onKeyDown={({ key }) => key === 'Escape' && question.dismiss()}
    >
      <form autoComplete="off" onSubmit={(event) => question.answer(readForm(event))}>
        <p>{question.text}</p>
        {question.fields?.map(({ name, label, isSecret, isOptional }) => (
          <label key={name}>
            {label} <input name={name} type={isSecret ? 'password' : 'text'} required={!isOptional} />
          </label>
        ))}
        {question.fields && <button type="submit">OK</button>}
        <button type="button" onClick={question.dismiss}>
          {question.fields ? 'Cancel' : 'Close'}
        </button>
      </form>
    </dialog>
  );
}

function clusterOfCommand({ proxyHost, name, uri }: Cluster) {
  return { proxyHost, clusterName: name || routing.parseClusterName(uri) };
}

function describe(error: ConfigError): string {
  if (error.source === 'file-loading') return getErrorMessage(error.error);
  return error.errors.map(({ path, message }) => `${path.join('.')}: ${message}`).join('\n');
}

/** Without its parameters, which can be secret. */
function describeLink(link: DeepLinkParseResult): string {
  return link.status === 'success'
    ? `A link to ${link.url.pathname} of ${link.url.host} has arrived.`
    : `A link could not be followed: ${link.reason}.`;
}

function readForm(event: FormEvent<HTMLFormElement>): Record<string, string> {
  event.preventDefault();
  const entries = [...new FormData(event.currentTarget)];
  return Object.fromEntries(entries.map(([name, value]) => [name, String(value)]));
}
