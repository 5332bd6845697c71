import { styledWith } from '#design/styleProps';

/** Fills the window with one column, for the interface as for its failure. */
export const StyledApp = styledWith('div')({
  position: 'absolute',
  inset: 0,
  display: 'flex',
  flexDirection: 'column',
});
