import { ButtonIcon } from '#design/Button';
import { Flex } from '#design/Flex';
import { ChevronDown, ChevronRight } from '#design/Icon';
import { styledWith } from '#design/styleProps';

/** A line with a fold button: a press anywhere on it presses that, but for its other buttons. */
export const FoldLine = styledWith(Flex)({
  position: 'relative',
  alignItems: 'center',
  '& > button:not([aria-expanded])': { position: 'relative', zIndex: 1 },
});

const WideButton = styledWith(ButtonIcon)({ '&::after': { content: '""', position: 'absolute', inset: 0 } });

interface FoldButtonProps {
  /** Names what is folded, for those who don't see it. */
  label: string;
  isUnfolded: boolean;
  setIsUnfolded(isUnfolded: boolean): void;
}

/** Shows or hides what stands below its line, at whose end it is. */
export function FoldButton({ label, isUnfolded, setIsUnfolded }: FoldButtonProps) {
  const Chevron = isUnfolded ? ChevronDown : ChevronRight;
  return (
    <WideButton
      ml="auto"
      aria-label={label}
      aria-expanded={isUnfolded}
      onClick={() => setIsUnfolded(!isUnfolded)}
    >
      <Chevron size="medium" />
    </WideButton>
  );
}
