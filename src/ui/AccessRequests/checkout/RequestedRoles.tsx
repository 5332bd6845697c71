import { useState } from 'react';
import { ButtonBorder } from '#design/Button';
import { Flex } from '#design/Flex';
import { Warning } from '#design/Icon';
import { Indicator } from '#design/Indicator';
import { styledWith } from '#design/styleProps';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import { FieldCheckbox } from '#shared/components/Field';
import { pluralize } from '#shared/libs/pluralize';
import { useAppContext } from '../../hooks/useAppContext';
import { FoldButton, FoldLine } from '../FoldButton';
import { useCheckout } from './useCheckout';

const RoleRow = styledWith('div')<{ isSelected: boolean }>(
  { padding: `${theme.space[1]}px ${theme.space[2]}px`, borderRadius: theme.radii[2] },
  ({ isSelected }) => ({
    background: isSelected ? theme.colors.interactive.tonal.primary[0] : 'transparent',
    '&:hover': { background: theme.colors.levels.surface },
  }),
);

/** Lets the user leave out roles that the request doesn't need. With a single one there is nothing to choose. */
export function RequestedRoles() {
  const { checkoutService } = useAppContext();
  const roles = useCheckout('resourceRequestRoles');
  const selected = useCheckout('selectedResourceRequestRoles');
  const { status } = useCheckout('fetchRolesAttempt');
  const [isUnfolded, setIsUnfolded] = useState(true);
  if (roles.length < 2) return null;

  const select = (names: readonly string[]) => checkoutService.setSelectedResourceRequestRoles(names);
  return (
    <div>
      <FoldLine gap={2} mb={2}>
        <div>
          <Text bold>Roles</Text>
          <Text typography="body3" color="text.slightlyMuted">
            {selected.length} {pluralize(selected.length, 'role')} selected
          </Text>
        </div>
        {selected.length > 0 && (
          <ButtonBorder size="small" textTransform="none" onClick={() => select([])}>
            Clear
          </ButtonBorder>
        )}
        {status === 'processing' ? (
          <Indicator size="medium" ml="auto" />
        ) : (
          <FoldButton label="Roles" isUnfolded={isUnfolded} setIsUnfolded={setIsUnfolded} />
        )}
      </FoldLine>
      {isUnfolded && status !== 'error' && (
        // While the roles are loading again, their rows keep their room, so that the fields below don't jump.
        <div style={{ visibility: status === 'processing' ? 'hidden' : undefined }}>
          {roles.map((role) => {
            const isSelected = selected.includes(role);
            return (
              <RoleRow key={role} isSelected={isSelected}>
                <FieldCheckbox
                  mb={0}
                  size="small"
                  label={role}
                  checked={isSelected}
                  onChange={() =>
                    select(isSelected ? selected.filter((name) => name !== role) : [...selected, role])
                  }
                />
              </RoleRow>
            );
          })}
        </div>
      )}
      {selected.length < roles.length && (
        <Flex gap={1} mt={2}>
          <Warning size="medium" color="warning.main" />
          <Text typography="body3">
            Modifying this role set may disable access to some of the above resources. Use with caution.
          </Text>
        </Flex>
      )}
    </div>
  );
}
