import { Flex } from '#design/Flex';
import { Text } from '#design/Text';
import { Toggle } from '#design/Toggle';
import { IconHelp } from '#design/Tooltip';
import { PredicateDocumentation } from './PredicateDocumentation';

interface AdvancedSearchToggleProps {
  isToggled: boolean;
  onToggle: () => void;
  /** The gap between the switch and its help. */
  gap?: number;
  px?: number;
  className?: string;
}

/** Switches between a search for words and one in the predicate language, which its help explains. */
export function AdvancedSearchToggle({
  isToggled,
  onToggle,
  gap = 2,
  px,
  className,
}: AdvancedSearchToggleProps) {
  return (
    <Flex alignItems="center" gap={gap} px={px} className={className}>
      <Toggle isToggled={isToggled} onToggle={onToggle}>
        <Text typography="body3" ml={2}>
          Advanced
        </Text>
      </Toggle>
      <IconHelp>
        <PredicateDocumentation />
      </IconHelp>
    </Flex>
  );
}
