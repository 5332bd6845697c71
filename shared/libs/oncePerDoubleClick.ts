/** For a button whose next click undoes the last one: whoever double-clicks it means to press it once. */
export function oncePerDoubleClick(press: () => void): (click: { detail: number }) => void {
  return ({ detail: clicks }) => {
    if (clicks <= 1) press();
  };
}
