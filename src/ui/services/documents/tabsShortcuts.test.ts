import { produce } from 'immer';
import { expect, test } from 'vitest';
import type { Workspace } from '../workspaces/workspace';
import { getWorkspaceDefaultState } from '../workspaces/workspaceState';
import { DocumentsService } from './documentsService';
import { buildTabsShortcuts } from './tabsShortcuts';

const none = { openClusterTab() {}, openTerminalTab() {} };

/** Makes a tab of each letter; the capital one is active. */
function createWorkspace(tabs: string): Workspace {
  const documents = [...tabs.toLowerCase()].map((title) => ({
    uri: `/docs/${title}` as const,
    kind: 'doc.blank' as const,
    title,
  }));
  const active = /[A-Z]/.exec(tabs)?.[0].toLowerCase();
  return {
    ...getWorkspaceDefaultState('/clusters/halden', new Map()),
    documents,
    location: active ? `/docs/${active}` : '/',
  };
}

function writeTabs({ documents, location }: Workspace): string {
  return documents.map(({ uri, title }) => (uri === location ? title.toUpperCase() : title)).join('');
}

test.each([
  { tabs: '', closeTab: '', nextTab: '', previousTab: '', tab2: '' },
  { tabs: 'A', closeTab: '', nextTab: 'A', previousTab: 'A', tab2: 'A' },
  { tabs: 'Abc', closeTab: 'Bc', nextTab: 'aBc', previousTab: 'abC', tab2: 'aBc' },
  { tabs: 'abC', closeTab: 'aB', nextTab: 'Abc', previousTab: 'aBc', tab2: 'aBc' },
  { tabs: 'abc', closeTab: 'abc', nextTab: 'Abc', previousTab: 'aBc', tab2: 'aBc' },
])('what the shortcuts make of the tabs "$tabs"', ({ tabs, ...expected }) => {
  const press = (action: keyof typeof expected) => {
    let workspace = createWorkspace(tabs);
    const documentsService = new DocumentsService(
      () => workspace,
      (change) => {
        workspace = produce(workspace, change);
      },
    );
    buildTabsShortcuts(documentsService, none)[action]();
    return writeTabs(workspace);
  };
  const actions = Object.keys(expected) as (keyof typeof expected)[];
  expect(Object.fromEntries(actions.map((action) => [action, press(action)]))).toEqual(expected);
});
