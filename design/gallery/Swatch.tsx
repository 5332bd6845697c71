import { Box } from '#design/Box';
import { Text } from '#design/Text';
import { useTheme } from '#design/theme';
import { resolveVarnekColor } from '#design/system/resolveColors';

/** A colour with its path in the theme and its value in the colour mode in force. */
export function Swatch({ path, name = path }: { path: string; name?: string }) {
  const value = resolveVarnekColor(`colors.${path}`, useTheme().type);
  return (
    <Box width={132} title={path}>
      <Box height={48} bg={path} borderRadius={2} border={1} borderColor="interactive.tonal.neutral.0" />
      <Text typography="body3" mt={1}>
        {name}
      </Text>
      <Text typography="body4" mono color="text.muted" title={value} whiteSpace="nowrap">
        {value}
      </Text>
    </Box>
  );
}
