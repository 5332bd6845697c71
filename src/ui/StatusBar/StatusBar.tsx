import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const Bar = styledWith('footer')({ flex: 'none', height: 36, background: theme.colors.levels.surface });

export function StatusBar() {
  return <Bar />;
}
