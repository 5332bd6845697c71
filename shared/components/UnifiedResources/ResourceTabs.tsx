import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { DefaultTab } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';

const { colors, space, typography } = theme;

const TabList = styledWith('div')({ display: 'flex', gap: space[4] });

const TabButton = styledWith('button')({
  ...typography.body2,
  display: 'inline-grid',
  textAlign: 'left',
  padding: `${space[1]}px 0 ${space[1] + 2}px`,
  border: 'none',
  outline: 'none',
  background: 'none',
  color: colors.text.main,
  fontFamily: 'inherit',
  cursor: 'pointer',
  '&:focus-visible': { background: colors.spotBackground[0] },
  // Keeps the room that the bold title takes, so that its neighbour doesn't move.
  '&::after': {
    content: 'attr(data-title)',
    height: 0,
    fontWeight: theme.bold,
    visibility: 'hidden',
  },
  '&[aria-selected=true]': {
    boxShadow: 'inset 0 -2px currentcolor',
    color: colors.brand,
    fontWeight: theme.bold,
  },
});

interface ResourceTabProps {
  title: string;
  isSelected: boolean;
  onClick(): void;
}

function ResourceTab({ title, isSelected, onClick }: ResourceTabProps) {
  return (
    <TabButton type="button" role="tab" aria-selected={isSelected} data-title={title} onClick={onClick}>
      {title}
    </TabButton>
  );
}

interface ResourceTabsProps {
  pinnedOnly: boolean;
  /** Also called for the tab that is selected already. */
  selectTab(tab: DefaultTab): void;
}

/** The tabs for all resources and for the pinned ones. */
export function ResourceTabs({ pinnedOnly, selectTab }: ResourceTabsProps) {
  return (
    <TabList role="tablist">
      <ResourceTab title="All Resources" isSelected={!pinnedOnly} onClick={() => selectTab(DefaultTab.ALL)} />
      <ResourceTab
        title="Pinned Resources"
        isSelected={pinnedOnly}
        onClick={() => selectTab(DefaultTab.PINNED)}
      />
    </TabList>
  );
}
