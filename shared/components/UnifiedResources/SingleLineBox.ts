import { Box } from '#design/Box';
import { styledWith } from '#design/styleProps';

export interface SingleLineBoxProps {
  /** Of a button that lies over the end of the line for a while: the text fades there, and no letter moves. */
  buttonWidth?: number;
}

/** Cuts what doesn't fit on its line with an ellipsis; give it a `title` with the whole text. */
export const SingleLineBox = styledWith(Box)<SingleLineBoxProps>(
  {
    // A hidden overflow could be scrolled, which costs the browser more than the text. With this one a text gives way to
    // its neighbours only if its least width says so.
    overflow: 'clip',
    minWidth: 0,
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  },
  ({ buttonWidth }) =>
    buttonWidth !== undefined && {
      maskImage: `linear-gradient(to left, transparent ${buttonWidth}px, black ${buttonWidth + 8}px)`,
    },
);
