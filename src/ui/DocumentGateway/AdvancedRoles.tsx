import { ButtonText } from '#design/Button';
import { ChevronDown, ChevronRight } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { FieldSelect } from '#shared/components/FieldSelect';
import { Validation } from '#shared/components/Validation';

const ExpandToggle = styledWith(ButtonText)({
  alignSelf: 'flex-start',
  padding: 0,
  '&:hover': { opacity: 0.8 },
});

type AdvancedRolesProps = {
  databaseRoles: readonly string[];
  isAdvancedOpen: boolean;
  setIsAdvancedOpen(isOpen: boolean): void;
};

/** The roles of a database user that the cluster creates automatically. */
export function AdvancedRoles({ databaseRoles, isAdvancedOpen, setIsAdvancedOpen }: AdvancedRolesProps) {
  const Chevron = isAdvancedOpen ? ChevronDown : ChevronRight;
  const options = databaseRoles.map((role) => ({ value: role, label: role }));
  return (
    <>
      <ExpandToggle
        size="small"
        gap={2}
        aria-expanded={isAdvancedOpen}
        onClick={() => setIsAdvancedOpen(!isAdvancedOpen)}
      >
        <Chevron size="small" />
        Advanced
      </ExpandToggle>
      {isAdvancedOpen && (
        <Validation>
          <FieldSelect
            isMulti
            readOnly
            mb={0}
            label="Database Roles"
            toolTipContent="These database roles are assigned by your Varnek administrator and are read only."
            options={options}
            value={options}
          />
        </Validation>
      )}
    </>
  );
}
