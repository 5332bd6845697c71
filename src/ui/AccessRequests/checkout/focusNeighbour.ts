/** Before a row goes with its button: gives the focus to the same button of the next row, or else of the one before. */
export function focusNeighbour(button: HTMLElement): void {
  const row = button.closest('tr') ?? button.parentElement;
  for (const neighbour of [row?.nextElementSibling, row?.previousElementSibling]) {
    const next = neighbour?.querySelector<HTMLElement>(`[title="${button.title}"]`);
    if (next) return next.focus();
  }
}
