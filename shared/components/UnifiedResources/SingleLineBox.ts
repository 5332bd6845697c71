import { Box } from '#design/Box';
import { styledWith } from '#design/styleProps';

/** Cuts what doesn't fit on its line with an ellipsis; give it a `title` with the whole text. */
export const SingleLineBox = styledWith(Box)({
  overflow: 'hidden',
  textOverflow: 'ellipsis',
  whiteSpace: 'nowrap',
});
