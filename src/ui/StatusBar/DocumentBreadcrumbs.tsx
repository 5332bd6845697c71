import { Fragment } from 'react';
import { ChevronRight } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { useActiveDocumentClusterBreadcrumbs } from './useActiveDocumentClusterBreadcrumbs';

const Breadcrumbs = styledWith('div')({
  display: 'flex',
  alignItems: 'center',
  flex: '0 1 auto',
  gap: theme.space[1],
  minWidth: 0,
  overflowX: 'auto',
  scrollbarWidth: 'none',
  fontSize: 13,
  whiteSpace: 'nowrap',
  color: theme.colors.text.main,
  '& > *': { flex: 'none' },
});

const Name = styledWith('span')({ display: 'inline-flex', alignItems: 'center', gap: theme.space[1] });

/** The path from the root cluster to the active tab. */
export function DocumentBreadcrumbs() {
  const breadcrumbs = useActiveDocumentClusterBreadcrumbs();
  return (
    <Breadcrumbs title={breadcrumbs.map(({ name }) => name).join(' → ')}>
      {breadcrumbs.map(({ name, Icon }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a tab can have the name of its cluster
        <Fragment key={index}>
          {index > 0 && <ChevronRight size={13} color="text.muted" />}
          <Name>
            {Icon && <Icon size="small" color="text.muted" />}
            {name}
          </Name>
        </Fragment>
      ))}
    </Breadcrumbs>
  );
}
