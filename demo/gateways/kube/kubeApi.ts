import type { RequestListener } from 'node:http';
import { makeAccessLog } from '../../world/accessLog';
import type { Pod } from '../../world/pods';
import { namespaceKind, podKind, type ResourceKind, toList, toTable } from './kubeRecords';

type Answer =
  | { status?: number; body: object | string }
  /** For a client that watches a list or follows a log: the response stays open until the client closes it. */
  | { type: 'application/json' | 'text/plain'; beginning: string };

/** The part of the Kubernetes API that `kubectl` needs to list pods and to read their logs. It is read-only. */
export function makeKubeApi(pods: readonly Pod[]): RequestListener {
  const namespaces = [...new Set(pods.map((pod) => pod.namespace))];

  function answer(path: string[], search: URLSearchParams, asTable: boolean): Answer {
    const show = <Item>(kind: ResourceKind<Item>, items: readonly Item[]): Answer => {
      if (search.get('watch') !== 'true')
        return { body: asTable ? toTable(kind, items) : toList(kind, items) };
      // A client that has the list waits for changes, and there are none.
      const isListKnown = Number(search.get('resourceVersion')) > 0;
      const chosen = isListKnown ? [] : items.filter((item) => isSelected(kind, item, search));
      const additions = chosen.map((item) => ({
        type: 'ADDED',
        object: asTable ? toTable(kind, [item]) : kind.toRecord(item),
      }));
      const lines = additions.map((addition) => `${JSON.stringify(addition)}\n`);
      return { type: 'application/json', beginning: lines.join('') };
    };
    const showOne = <Item>(kind: ResourceKind<Item>, name: string, item: Item | undefined) => {
      if (!item) return fail(404, 'NotFound', `${kind.resource} "${name}" not found`);
      return { body: asTable ? toTable(kind, [item]) : kind.toRecord(item) };
    };

    const [root, version, collection, namespace = '', resource, name = '', part] = path;
    if (root === 'version') return { body: { major: '1', minor: '32', gitVersion: 'v1.32.4-demo' } };
    if (root === 'apis' && !version) return { body: { kind: 'APIGroupList', apiVersion: 'v1', groups: [] } };
    if (root === 'api' && !version) return { body: { kind: 'APIVersions', versions: ['v1'] } };
    if (root !== 'api') return unknownPath;
    if (!collection) return { body: resourceList };
    if (collection === 'pods') return show(podKind, pods);
    if (collection !== 'namespaces') return unknownPath;
    if (!namespace) return show(namespaceKind, namespaces);
    if (!resource)
      return showOne(
        namespaceKind,
        namespace,
        namespaces.find((known) => known === namespace),
      );
    if (resource !== 'pods') return unknownPath;

    const ownPods = pods.filter((pod) => pod.namespace === namespace);
    if (!name) return show(podKind, ownPods);
    const pod = ownPods.find((pod) => pod.name === name);
    if (pod && part === 'log') {
      const log = takeLastLines(makeAccessLog(pod.name), search.get('tailLines'));
      return search.get('follow') === 'true' ? { type: 'text/plain', beginning: log } : { body: log };
    }
    return showOne(podKind, name, pod);
  }

  return (request, response) => {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost');
    const asTable = request.headers.accept?.includes('as=Table') ?? false;
    const result =
      request.method === 'GET'
        ? answer(pathname.split('/').filter(Boolean), searchParams, asTable)
        : fail(405, 'MethodNotAllowed', 'The Kubernetes clusters of the demo are read-only.');
    if ('beginning' in result) {
      response.writeHead(200, { 'Content-Type': result.type }).flushHeaders();
      response.write(result.beginning);
      return;
    }
    const { status = 200, body } = result;
    const isText = typeof body === 'string';
    response.writeHead(status, { 'Content-Type': isText ? 'text/plain' : 'application/json' });
    response.end(isText ? body : JSON.stringify(body));
  };
}

function isSelected<Item>({ toRecord }: ResourceKind<Item>, item: Item, search: URLSearchParams): boolean {
  const selector = search.get('fieldSelector');
  return !selector || selector === `metadata.name=${toRecord(item).metadata.name}`;
}

const resourceList = {
  kind: 'APIResourceList',
  apiVersion: 'v1',
  groupVersion: 'v1',
  resources: [
    {
      name: 'namespaces',
      singularName: 'namespace',
      shortNames: ['ns'],
      namespaced: false,
      kind: 'Namespace',
    },
    { name: 'pods', singularName: 'pod', shortNames: ['po'], namespaced: true, kind: 'Pod' },
    { name: 'pods/log', singularName: '', namespaced: true, kind: 'Pod' },
  ].map((resource) => ({ ...resource, verbs: ['get', 'list', 'watch'] })),
};

function fail(status: number, reason: string, message: string): Answer {
  return {
    status,
    body: { kind: 'Status', apiVersion: 'v1', status: 'Failure', reason, message, code: status },
  };
}

const unknownPath = fail(
  404,
  'NotFound',
  'The Kubernetes clusters of the demo have only namespaces, pods and logs.',
);

function takeLastLines(text: string, count: string | null): string {
  const lines = text.split(/(?<=\n)/);
  return count === null ? text : lines.slice(Math.max(0, lines.length - Number(count))).join('');
}
