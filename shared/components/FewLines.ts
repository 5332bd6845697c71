import { styledWith } from '#design/styleProps';

/** Shows five lines of a text that can be endless, such as the names of a thousand clusters; the others scroll. */
export const FewLines = styledWith('span')({
  display: 'inline-block',
  maxWidth: '100%',
  maxHeight: '5lh',
  overflow: 'auto',
  overflowWrap: 'anywhere',
  verticalAlign: 'top',
});
