import { ButtonIcon } from '#design/Button';
import { ChevronDown, ChevronRight } from '#design/Icon';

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
    <ButtonIcon
      ml="auto"
      aria-label={label}
      aria-expanded={isUnfolded}
      onClick={() => setIsUnfolded(!isUnfolded)}
    >
      <Chevron size="medium" />
    </ButtonIcon>
  );
}
