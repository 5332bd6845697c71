import { Table } from '@chakra-ui/react';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Table',
  group: 'System components',
  Component: () => (
    <>
      <Example
        title="Without a variant"
        note="The row under the pointer, here the second, stands out as one piece."
      >
        <SampleTable hovered="north-2" />
      </Example>
      <Example title={'Variant "line", size sm'}>
        <SampleTable variant="line" size="sm" />
      </Example>
      <Example title={'Variant "outline", size lg'}>
        <SampleTable variant="outline" size="lg" />
      </Example>
    </>
  ),
};

const servers = [
  { name: 'north-1', address: '10.0.4.17', load: '12 %' },
  { name: 'north-2', address: '10.0.4.18', load: '47 %' },
  { name: 'south-1', address: '10.1.0.9', load: '3 %' },
];

function SampleTable({ hovered, ...props }: Table.RootProps & { hovered?: string }) {
  return (
    <Table.Root {...props}>
      <Table.Header>
        <Table.Row>
          <Table.ColumnHeader>Name</Table.ColumnHeader>
          <Table.ColumnHeader>Address</Table.ColumnHeader>
          <Table.ColumnHeader>Load</Table.ColumnHeader>
        </Table.Row>
      </Table.Header>
      <Table.Body>
        {servers.map(({ name, address, load }) => (
          <Table.Row key={name} data-imitate={name === hovered ? 'hover' : undefined}>
            <Table.Cell>{name}</Table.Cell>
            <Table.Cell>{address}</Table.Cell>
            <Table.Cell>{load}</Table.Cell>
          </Table.Row>
        ))}
      </Table.Body>
      <Table.Footer>
        <Table.Row>
          <Table.Cell>3 servers</Table.Cell>
          <Table.Cell />
          <Table.Cell>21 %</Table.Cell>
        </Table.Row>
      </Table.Footer>
    </Table.Root>
  );
}
