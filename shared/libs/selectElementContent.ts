/** Selects all text of an element, in place of what was selected. */
export function selectElementContent(element: Element) {
  window.getSelection()?.selectAllChildren(element);
}
