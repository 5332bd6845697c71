import { useState } from 'react';
import { Box } from '#design/Box';
import { ButtonBorder } from '#design/Button';
import { Status } from '#design/Status';
import { Text } from '#design/Text';
import { Cell, DataTable, type DataTableProps, type TableColumn } from '#shared/components/DataTable';
import { Example } from '../Example';
import type { Section } from '../section';

interface AccessRequest {
  user: string;
  roles: string[];
  created: string;
  nodes: number;
  isApproved: boolean;
}

const users = ['amara', 'ines', 'jonas', 'Élodie', 'tomasz'];

const requests: AccessRequest[] = Array.from({ length: 25 }, (_, index) => ({
  user: `${users[index % users.length]}-${(index * 7) % 25}`,
  roles: index % 3 === 0 ? ['database-admin', 'auditor'] : ['on-call'],
  created: `2026-03-${String(1 + ((index * 11) % 28)).padStart(2, '0')}T08:30:00Z`,
  nodes: 1 + ((index * 13) % 40),
  isApproved: index % 4 !== 0,
}));

const columns: TableColumn<AccessRequest>[] = [
  { key: 'user', headerText: 'User', isSortable: true },
  { key: 'roles', headerText: 'Roles', render: ({ roles }) => <Cell>{roles.join(', ')}</Cell> },
  {
    key: 'created',
    headerText: 'Created',
    isSortable: true,
    render: ({ created }) => <Cell>{created.slice(0, 10)}</Cell>,
  },
  { key: 'nodes', headerText: 'Nodes', isSortable: true },
  {
    altKey: 'state',
    headerText: 'State',
    render: ({ isApproved }) => (
      <Cell>
        <Status kind={isApproved ? 'success' : 'warning'}>{isApproved ? 'Approved' : 'Pending'}</Status>
      </Cell>
    ),
  },
];

function Requests({ id, ...table }: { id?: string } & Partial<DataTableProps<AccessRequest>>) {
  return (
    <Box id={id} width="100%">
      <DataTable data={requests} columns={columns} emptyText="No Requests Found" {...table} />
    </Box>
  );
}

export const section: Section = {
  title: 'Data table',
  group: 'Tables and forms',
  Component: () => (
    <>
      <Example
        title="Searched, sorted and cut into pages"
        note="Enter starts the search. A click on a header sorts, a second one reverses the order."
        bg="levels.sunken"
      >
        <Requests id="paged-table" isSearchable pagination={{ pageSize: 7 }} />
      </Example>
      <Example title="Rows that can be chosen, with details below the chosen one" bg="levels.sunken">
        <ChosenRequest />
      </Example>
      <Example title="Paged by a server" bg="levels.sunken">
        <Requests
          data={requests.slice(0, 3)}
          serversideProps={serverSort}
          fetching={{ onFetchNext: () => {} }}
        />
      </Example>
      <Example title="Without rows" bg="levels.sunken">
        <Requests
          data={[]}
          isSearchable
          emptyHint="Request further roles here."
          emptyButton={<ButtonBorder>New request</ButtonBorder>}
        />
        <Requests fetching={{ fetchStatus: 'loading' }} />
      </Example>
    </>
  ),
};

const serverSort = { sort: { fieldName: 'created', dir: 'DESC' }, setSort() {} } as const;

function ChosenRequest() {
  const [chosen, setChosen] = useState(requests[1]);
  return (
    <Requests
      data={requests.slice(0, 4)}
      row={{
        onClick: setChosen,
        getStyle: (row) => (row === chosen ? { fontWeight: 600 } : undefined),
        renderAfter: (row) =>
          row === chosen && (
            <tr>
              <Cell colSpan={columns.length}>
                <Text color="text.slightlyMuted">“The payments database answers slowly.”</Text>
              </Cell>
            </tr>
          ),
      }}
    />
  );
}
