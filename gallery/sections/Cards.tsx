import { useState } from 'react';
import { Box } from '#design/Box';
import { Card } from '#design/Card';
import { CardError, Failed } from '#design/CardError';
import { Flex } from '#design/Flex';
import { Image } from '#design/Image';
import { Indicator } from '#design/Indicator';
import { Link } from '#design/Link';
import { resourceIconSpecs } from '#design/ResourceIcon';
import { ShimmerBox } from '#design/ShimmerBox';
import { StyledDateRange } from '#design/StyledDateRange';
import { Calendar } from '#design/system/components/Calendar';
import { LazySystemProvider } from '#design/system/LazySystemProvider';
import { Text } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Cards, links and loading',
  group: 'Cards and labels',
  Component: () => (
    <>
      <Example title="Cards" bg="levels.sunken">
        <Card p={4} width={280}>
          <Text typography="h3">production</Text>
          <Text>14 nodes, all healthy</Text>
        </Card>
      </Example>
      <Example title="In place of a page that can't be shown" bg="levels.sunken">
        <CardError
          m={0}
          header="Access denied"
          message="Your roles don't include this application."
          description="Ask an administrator of the cluster for access."
        />
        <Failed m={0} message={'The configuration could not be read.\nRestart the application.'} />
      </Example>
      <Example title="Images">
        <Image src={resourceIconSpecs.kube.light} alt="Kubernetes" width={48} />
      </Example>
      <Example title="Links" note="The page that a link opens gets no referrer.">
        <Text>
          Read <Link href="#cards">how access requests work</Link> first.
        </Text>
        <Link href="#cards" color="text.muted">
          in another colour
        </Link>
      </Example>
      <Example title="Spinners" note="They show after 400 ms, unless they are given another delay.">
        <Flex id="spinners" alignItems="center" gap={3}>
          <Indicator />
          <Indicator delay="none" size="small" />
          <Indicator delay="long" size="large" color="text.main" />
        </Flex>
      </Example>
      <Example title="Content that is loading" note="Boxes in the shape of the content to come.">
        <Flex gap={2} width={320}>
          <ShimmerBox width={45} height={45} />
          <Box flex={1}>
            <ShimmerBox height={20} mb={1} />
            <ShimmerBox height={16} width="60%" />
          </Box>
        </Flex>
      </Example>
      <Example title="Calendars">
        <StyledDateRange>
          <LazySystemProvider>
            <ChosenDay />
          </LazySystemProvider>
        </StyledDateRange>
      </Example>
    </>
  ),
};

function ChosenDay() {
  const [day, setDay] = useState(new Date(2026, 2, 18));
  return (
    <Calendar
      selected={day}
      minimum={new Date(2026, 2, 10)}
      maximum={new Date(2026, 2, 28)}
      onSelect={setDay}
    />
  );
}
