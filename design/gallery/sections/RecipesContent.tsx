/*
 * Samples of the package's glyphs, text, banners, layout and tables, each exported as a component
 * for something else to render, as there is no `section` export. Where a recipe has no ready
 * component in use here, the code binds one to it by its key with `createRecipeContext` or
 * `createSlotRecipeContext`. The recipes `banner` and `group` are imported as types only: they
 * give the props their variants, while the styles are looked up by key in the theme at render
 * time.
 */
import {
  Blockquote,
  Box,
  Button,
  Card,
  Code,
  Container,
  createRecipeContext,
  createSlotRecipeContext,
  Heading,
  type HTMLChakraProps,
  Link,
  List,
  type RecipeVariantProps,
  SimpleGrid,
  Stack,
  Table,
  Text,
} from '@chakra-ui/react';
import type { ReactNode } from 'react';
import { Icon } from '#design/system/components/Icon';
import { Spinner } from '#design/system/components/Spinner';
import {
  CheckCircleIcon,
  InfoIcon,
  WarningCircleIcon,
  WarningIcon,
  XIcon,
} from '#design/system/components/statusIcons';
import type { banner } from '#design/system/recipes/banner';
import type { group } from '#design/system/recipes/group';

/**
 * The shorthand makes each key the component's own name, which is printed as the label of its row.
 * The order here is the order of the rows.
 */
const statusIcons = { CheckCircleIcon, InfoIcon, WarningCircleIcon, WarningIcon, XIcon };
/**
 * A row holds these seven sizes and one more glyph at `lg` in an accent colour, so eight in all.
 */
const iconSizes = ['inherit', 'xs', 'sm', 'md', 'lg', 'xl', '2xl'] as const;

/**
 * Puts its children side by side and lets them wrap in a narrow window.
 */
function Row({ children }: { children: ReactNode }) {
  return (
    <Stack direction="row" align="center" gap="4" wrap="wrap">
      {children}
    </Stack>
  );
}

export function RecipesGlyphs() {
  // The last row has what the loop can't cover: an `Icon` with its own drawing, and the spinner,
  // which is shown without `2xl`. The circle uses `currentColor`, so it follows the colour of the
  // text.
  return (
    <Stack gap="4">
      {Object.entries(statusIcons).map(([name, Glyph]) => (
        <Row key={name}>
          <Text width="4xs">{name}</Text>
          {iconSizes.map((size) => (
            <Glyph key={size} size={size} />
          ))}
          <Glyph size="lg" color="interactive.solid.accent.default" />
        </Row>
      ))}
      <Row>
        <Icon size="lg" viewBox="0 0 24 24" asChild={false} aria-label="A drawing of its own">
          <circle cx="12" cy="12" r="8" fill="currentColor" />
        </Icon>
        {(['inherit', 'xs', 'sm', 'md', 'lg', 'xl'] as const).map((size) => (
          <Spinner key={size} size={size} />
        ))}
      </Row>
    </Stack>
  );
}

/**
 * A plain `div` with the styles of the recipe `shimmerBox`. The key is a string, so the theme must
 * have a recipe of that name; the types here list no variants for it.
 */
const ShimmerBox = createRecipeContext({ key: 'shimmerBox' }).withContext<
  HTMLDivElement,
  HTMLChakraProps<'div'>
>('div');

/**
 * The shimmering box has no content, so it is given its height and width. The quotations differ
 * only in `justify`, which is also printed in the caption.
 */
export function RecipesText() {
  return (
    <Container>
      <Stack gap="4">
        {(['lg', 'md', 'sm', 'xs'] as const).map((size) => (
          <Heading key={size} size={size}>
            Heading {size}
          </Heading>
        ))}
        <Row>
          <Link href="#plain">Plain link</Link>
          <Link href="#underline" variant="underline">
            Underlined link
          </Link>
          <Code>zeq status</Code>
          <Code size="md" variant="outline">
            7f1c-22ab
          </Code>
        </Row>
        <ShimmerBox height="12" width="xs" />
        <SimpleGrid columns={3} gap="4">
          {(['start', 'center', 'end'] as const).map((justify) => (
            <Blockquote.Root key={justify} justify={justify}>
              <Blockquote.Icon />
              <Blockquote.Content>Fewer passwords, fewer worries.</Blockquote.Content>
              <Blockquote.Caption>An engineer, {justify}</Blockquote.Caption>
            </Blockquote.Root>
          ))}
        </SimpleGrid>
      </Stack>
    </Container>
  );
}

/**
 * One context for all parts of a banner. The root resolves the recipe from its variants and hands
 * the styles of the slots down, so the other parts must be rendered inside a `BannerRoot`.
 */
const bannerContext = createSlotRecipeContext({ key: 'banner' });
/**
 * The type of the recipe adds its variants, such as `kind`, to the props of a `div`.
 */
const BannerRoot = bannerContext.withProvider<
  HTMLDivElement,
  HTMLChakraProps<'div', RecipeVariantProps<typeof banner>>
>('div', 'root');
/**
 * This part and the two below take no variants of their own; each only picks up the styles of the
 * slot named in its last argument.
 */
const BannerIndicator = bannerContext.withContext<HTMLDivElement, HTMLChakraProps<'div'>>('div', 'indicator');
const BannerContent = bannerContext.withContext<HTMLDivElement, HTMLChakraProps<'div'>>('div', 'content');
const BannerTitle = bannerContext.withContext<HTMLDivElement, HTMLChakraProps<'div'>>('div', 'title');

export function RecipesBanners() {
  return (
    <Stack gap="2">
      {(['primary', 'neutral', 'danger', 'warning', 'info', 'success'] as const).map((kind) => (
        <BannerRoot key={kind} kind={kind}>
          <BannerIndicator>
            <InfoIcon />
          </BannerIndicator>
          <BannerContent>
            <BannerTitle>A banner of the kind {kind}</BannerTitle>
            It spans the page and carries one message.
          </BannerContent>
        </BannerRoot>
      ))}
    </Stack>
  );
}

/**
 * A `div` styled by the recipe `group`. It does nothing to its children, so each item must say
 * itself where it stands.
 */
const GroupBox = createRecipeContext({ key: 'group' }).withContext<
  HTMLDivElement,
  HTMLChakraProps<'div', RecipeVariantProps<typeof group>>
>('div');

/**
 * The marks tell the first, the middle and the last item apart. Three items are the fewest that
 * show every position; an item added in the middle needs `data-between` as well.
 */
const groupItems = [
  { name: 'First', marks: { 'data-first': '' } },
  { name: 'Second', marks: { 'data-between': '' } },
  { name: 'Third', marks: { 'data-last': '' } },
];

/**
 * The props are the recipe's variants and nothing else. Without any, as in the first sample below,
 * the recipe's defaults apply.
 */
function SampleGroup(props: RecipeVariantProps<typeof group>) {
  return (
    <GroupBox {...props}>
      {groupItems.map(({ name, marks }) => (
        <Button key={name} variant="outline" data-group-item="" {...marks}>
          {name}
        </Button>
      ))}
    </GroupBox>
  );
}

export function RecipesLayout() {
  // The group with `grow` sits in a box of a set width, which gives its buttons a definite space
  // to fill. The lists set their gap through the variable `--list-gap`, written as a path of the
  // spacing scale.
  return (
    <Stack gap="5">
      <Row>
        <SampleGroup />
        <SampleGroup attached />
        <SampleGroup attached orientation="vertical" />
        <Box width="md">
          <SampleGroup grow attached />
        </Box>
      </Row>
      <SimpleGrid columns={3} gap="5">
        <Card.Root>
          <Card.Header>
            <Card.Title>Production</Card.Title>
            <Card.Description>42 servers</Card.Description>
          </Card.Header>
          <Card.Body>A card lies on a surface of its own.</Card.Body>
          <Card.Footer>
            <Button size="sm">Open</Button>
          </Card.Footer>
        </Card.Root>
        <List.Root css={{ '--list-gap': 'spacing.1' }}>
          <List.Item>One</List.Item>
          <List.Item>
            Two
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
      </SimpleGrid>
    </Stack>
  );
}

/**
 * The table's footer is written by hand from these rows: three servers, and (12 + 47 + 3) / 3 =
 * 20.67, shown as 21 %. Change both when you change a row. The names are the React keys and must
 * differ.
 */
const servers = [
  { name: 'north-1', address: '10.0.4.17', load: '12 %' },
  { name: 'north-2', address: '10.0.4.18', load: '47 %' },
  { name: 'south-1', address: '10.1.0.9', load: '3 %' },
];

/**
 * Passes its props to the root alone, so the same rows can be compared in each variant and size.
 */
function SampleTable(props: Table.RootProps) {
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
          <Table.Row key={name}>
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

/**
 * The first table passes nothing and shows the recipe's defaults.
 */
export function RecipesTables() {
  return (
    <Stack gap="6">
      <SampleTable />
      <SampleTable variant="line" size="sm" />
      <SampleTable variant="outline" size="lg" />
    </Stack>
  );
}
