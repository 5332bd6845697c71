import type { ReactNode } from 'react';
import { Flex } from '#design/Flex';
import { styledWith } from '#design/styleProps';
import { HoverTooltip } from '#design/Tooltip';
import { theme } from '#design/theme';
import { CopyButton } from '#shared/components/CopyButton';
import { ResourceActionButtonWrapper } from './ResourceActionButtonWrapper';
import { SingleLineBox } from './SingleLineBox';
import type { UnifiedResourceViewItem } from './viewItem';

const { colors, space, typography } = theme;

const Body = styledWith('div')({
  display: 'flex',
  flexDirection: 'column',
  flex: 1,
  gap: space[1],
  minWidth: 0,
  marginLeft: space[3],
});

const Name = styledWith(SingleLineBox)({ ...typography.body1, flex: 1 });

const Description = styledWith(SingleLineBox)<{ isSecondary?: boolean }>(
  typography.body3,
  ({ isSecondary }) =>
    isSecondary
      ? { marginLeft: space[2], color: colors.text.muted }
      : { marginLeft: space[1], color: colors.text.slightlyMuted },
);

interface ResourceCardBodyProps {
  viewItem: UnifiedResourceViewItem;
  hovered: boolean;
  /** The labels. */
  children: ReactNode;
}

/** Name and action, description, labels: three lines. */
export function ResourceCardBody({ viewItem, hovered, children }: ResourceCardBodyProps) {
  const { name, SecondaryIcon, cardViewProps, requiresRequest, ActionButton } = viewItem;
  const { primaryDesc, secondaryDesc } = cardViewProps;
  return (
    <Body>
      <Flex alignItems="center" gap={1}>
        <HoverTooltip tipContent={name} showOnlyOnOverflow>
          <Name>{name}</Name>
        </HoverTooltip>
        {hovered && <CopyButton value={name} />}
        <ResourceActionButtonWrapper requiresRequest={requiresRequest}>
          {ActionButton}
        </ResourceActionButtonWrapper>
      </Flex>
      <Flex alignItems="center">
        <SecondaryIcon size={18} />
        {primaryDesc && <Description title={primaryDesc}>{primaryDesc}</Description>}
        {secondaryDesc && (
          <Description isSecondary title={secondaryDesc}>
            {secondaryDesc}
          </Description>
        )}
      </Flex>
      {children}
    </Body>
  );
}
