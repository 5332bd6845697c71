import { Text } from '#design/Text';

/** A text behind a warning sign, within other text. */
export function TextWithWarning({ text }: { text: string }) {
  return (
    <span>
      {/* The selector keeps fonts from drawing the sign as a coloured picture. */}
      <Text as="span" color="error.main">
        {'\u26A0\uFE0E'}
      </Text>{' '}
      {text}
    </span>
  );
}
