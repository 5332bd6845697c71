/** The nearest element around a list that scrolls it, or else the page's root. */
export function findScroller(list: HTMLElement): HTMLElement {
  let scroller = list.parentElement ?? list;
  while (scroller.parentElement && !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) {
    scroller = scroller.parentElement;
  }
  return scroller;
}
