import type { SystemStyleObject } from '@chakra-ui/react';

/**
 * The looks of a part under the pointer and while it is pressed. A hover rule stands in a media query, after
 * every other rule, so the pressed look is repeated inside it: it wins while both hold, and also alone (a key).
 */
export function pointerStates(hover: SystemStyleObject, active: SystemStyleObject): SystemStyleObject {
  return { _hover: { ...hover, _active: active }, _active: active };
}
