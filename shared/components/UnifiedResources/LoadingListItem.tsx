import { ShimmerBox } from '#design/ShimmerBox';
import { Stack } from '#design/Stack';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { unseenRest, useRandomSizes } from './LoadingSkeleton';
import { ROW_HEIGHT } from './RowLayout';

const Row = styledWith('div')({
  display: 'grid',
  gridTemplateColumns: '36px 2fr 1fr 1fr 90px',
  alignItems: 'center',
  columnGap: theme.space[3],
  boxSizing: 'border-box',
  height: ROW_HEIGHT,
  padding: `0 ${theme.space[3]}px`,
});

/** Stands where a row is going to be. */
export function LoadingListItem() {
  const { name, description, type, address } = useRandomSizes({
    name: [40, 95],
    description: [25, 65],
    type: [60, 80],
    address: [50, 90],
  });
  return (
    <Row style={unseenRest}>
      <ShimmerBox width={32} height={32} />
      <Stack alignItems="stretch">
        <ShimmerBox height={14} width={`${name}%`} />
        <ShimmerBox height={10} width={`${description}%`} />
      </Stack>
      <ShimmerBox height={18} width={`${type}%`} />
      <ShimmerBox height={18} width={`${address}%`} />
      <ShimmerBox height={24} width={90} />
    </Row>
  );
}
