import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const TabBar = styledWith('div')({ flex: 'none', height: 32, background: theme.colors.levels.elevated });

export function Tabs() {
  return <TabBar role="tablist" />;
}
