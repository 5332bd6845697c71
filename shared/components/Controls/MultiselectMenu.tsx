import { useState } from 'react';
import { ButtonPrimary, ButtonSecondary, ButtonText } from '#design/Button';
import { CheckboxInput } from '#design/CheckboxInput';
import { MenuItem } from '#design/Menu';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { FilterButton } from './FilterButton';

const { colors, space } = theme;

const ButtonRow = styledWith('div')<{ edge: 'top' | 'bottom' }>(
  {
    position: 'sticky',
    zIndex: 1,
    display: 'flex',
    justifyContent: 'space-between',
    gap: space[2],
    padding: space[2],
    background: colors.levels.elevated,
  },
  ({ edge }) => ({ [edge]: 0 }),
);

interface MultiselectMenuProps {
  options: { value: string; label: string }[];
  selected?: string[];
  /** Gets the complete new choice. */
  onChange(selected: string[]): void;
  label: string;
  tooltip: string;
  disabled?: boolean;
}

/** A menu of check boxes whose choice takes effect when it is applied, and otherwise is forgotten. */
export function MultiselectMenu({
  options,
  selected = [],
  onChange,
  label,
  tooltip,
  disabled,
}: MultiselectMenuProps) {
  return (
    <FilterButton
      caption={selected.length > 0 ? `${label} (${selected.length})` : label}
      tooltip={tooltip}
      isFiltering={selected.length > 0}
      disabled={disabled}
    >
      {(close) => (
        <Choices
          options={options}
          selected={selected}
          onCancel={close}
          onApply={(chosen) => {
            onChange(chosen);
            close();
          }}
        />
      )}
    </FilterButton>
  );
}

interface ChoicesProps {
  options: MultiselectMenuProps['options'];
  selected: string[];
  onApply(chosen: string[]): void;
  onCancel(): void;
}

function Choices({ options, selected, onApply, onCancel }: ChoicesProps) {
  const [chosen, setChosen] = useState(selected);

  function toggle(value: string) {
    setChosen(chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value]);
  }

  return (
    <>
      <ButtonRow edge="top">
        <ButtonText size="small" onClick={() => setChosen(options.map(({ value }) => value))}>
          Select All
        </ButtonText>
        <ButtonText size="small" onClick={() => setChosen([])}>
          Clear All
        </ButtonText>
      </ButtonRow>
      {options.map(({ value, label }) => (
        <MenuItem
          key={value}
          role="menuitemcheckbox"
          aria-checked={chosen.includes(value)}
          px={2}
          gap={2}
          onClick={() => toggle(value)}
        >
          <CheckboxInput
            size="small"
            tabIndex={-1}
            checked={chosen.includes(value)}
            onChange={() => {}}
            // A click on the box gives the focus to the entry, from which the arrow keys lead to the others.
            style={{ pointerEvents: 'none' }}
          />
          {label}
        </MenuItem>
      ))}
      <ButtonRow edge="bottom">
        <ButtonPrimary size="small" onClick={() => onApply(chosen)}>
          Apply Filters
        </ButtonPrimary>
        <ButtonSecondary size="small" onClick={onCancel}>
          Cancel
        </ButtonSecondary>
      </ButtonRow>
    </>
  );
}
