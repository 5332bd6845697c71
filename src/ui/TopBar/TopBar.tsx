import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const Bar = styledWith('header')({ flex: 'none', height: 56, background: theme.colors.levels.deep });

export function TopBar() {
  return <Bar />;
}
