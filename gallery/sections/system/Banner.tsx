import { createSlotRecipeContext, type HTMLChakraProps, type RecipeVariantProps } from '@chakra-ui/react';
import { InfoIcon } from '#design/system/components/statusIcons';
import type { banner } from '#design/system/recipes/banner';
import { Example } from '../../Example';
import type { Section } from '../../section';

type PartProps = HTMLChakraProps<'div'>;
type RootProps = HTMLChakraProps<'div', RecipeVariantProps<typeof banner>>;

const { withProvider, withContext } = createSlotRecipeContext({ key: 'banner' });
const Root = withProvider<HTMLDivElement, RootProps>('div', 'root');
const Indicator = withContext<HTMLDivElement, PartProps>('div', 'indicator');
const Content = withContext<HTMLDivElement, PartProps>('div', 'content');
const Title = withContext<HTMLDivElement, PartProps>('div', 'title');

export const section: Section = {
  title: 'Banner',
  group: 'System components',
  Component: () => (
    <Example title="Kinds">
      {(['primary', 'neutral', 'danger', 'warning', 'info', 'success'] as const).map((kind) => (
        <Root key={kind} kind={kind}>
          <Indicator>
            <InfoIcon />
          </Indicator>
          <Content>
            <Title>Maintenance on Sunday</Title>A banner of the kind "{kind}" spans the page.
          </Content>
        </Root>
      ))}
    </Example>
  ),
};
