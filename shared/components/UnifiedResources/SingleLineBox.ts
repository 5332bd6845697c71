import { Box } from '#design/Box';
import { styledWith } from '#design/styleProps';

/** Cuts what doesn't fit on its line with an ellipsis; give it a `title` with the whole text. */
export const SingleLineBox = styledWith(Box)({
  // A hidden overflow could be scrolled, which costs the browser more than the text. With this one a text gives way to
  // its neighbours only if its least width says so.
  overflow: 'clip',
  minWidth: 0,
  textOverflow: 'ellipsis',
  whiteSpace: 'nowrap',
});
