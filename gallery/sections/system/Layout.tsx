import {
  Button,
  Card,
  createRecipeContext,
  type HTMLChakraProps,
  List,
  type RecipeVariantProps,
} from '@chakra-ui/react';
import { CheckCircleIcon } from '#design/system/components/statusIcons';
import type { group } from '#design/system/recipes/group';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Groups, cards and lists',
  group: 'System components',
  Component: () => (
    <>
      <Example title="Groups: apart, attached, vertical, grown">
        <SampleGroup />
        <SampleGroup attached />
        <SampleGroup attached orientation="vertical" />
        <SampleGroup attached grow width="md" />
      </Example>
      <Example title="Card" bg="levels.sunken">
        <Card.Root width="xs">
          <Card.Header>
            <Card.Title>Production</Card.Title>
            <Card.Description>42 servers</Card.Description>
          </Card.Header>
          <Card.Body>A card lies on a surface of its own.</Card.Body>
          <Card.Footer>
            <Button size="sm">Open</Button>
          </Card.Footer>
        </Card.Root>
      </Example>
      <Example title="Lists">
        <List.Root width="2xs" css={{ '--list-gap': 'spacing.1' }}>
          <List.Item>Servers</List.Item>
          <List.Item>
            Databases
            <List.Root>
              <List.Item>A list within an item</List.Item>
            </List.Root>
          </List.Item>
        </List.Root>
        <List.Root variant="plain" align="center" css={{ '--list-gap': 'spacing.2' }}>
          {['Connected', 'Signed in'].map((text) => (
            <List.Item key={text}>
              <List.Indicator>
                <CheckCircleIcon color="success.main" />
              </List.Indicator>
              {text}
            </List.Item>
          ))}
        </List.Root>
      </Example>
    </>
  ),
};

type GroupProps = HTMLChakraProps<'div', RecipeVariantProps<typeof group>>;

const Group = createRecipeContext({ key: 'group' }).withContext<HTMLDivElement, GroupProps>('div');

function SampleGroup(props: GroupProps) {
  return (
    <Group {...props}>
      <Button variant="outline" data-group-item="" data-first="">
        Day
      </Button>
      <Button variant="outline" data-group-item="" data-between="">
        Week
      </Button>
      <Button variant="outline" data-group-item="" data-last="">
        Month
      </Button>
    </Group>
  );
}
