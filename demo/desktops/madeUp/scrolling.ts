/** Which rows are in sight of a list that is longer than its window. */
export class Scrolling {
  /** Whether the last row is in sight. */
  isAtEnd = true;
  #first = 0;
  /** What the wheel has turned beyond a whole row. */
  #rest = 0;

  constructor(private readonly rowHeight: number) {}

  /** Takes a distance as the wheel has it, which is more than 0 upwards. */
  turn(distance: number): void {
    const rows = Math.trunc((this.#rest - distance) / this.rowHeight);
    this.#rest -= distance + rows * this.rowHeight;
    this.#first += rows;
  }

  goToEnd(): void {
    this.#first = Number.POSITIVE_INFINITY;
  }

  /** Gives as many rows as there is room for. */
  show<Row>(rows: readonly Row[], height: number): Row[] {
    const count = Math.floor(height / this.rowHeight);
    this.#first = Math.max(0, Math.min(this.#first, rows.length - count));
    this.isAtEnd = this.#first + count >= rows.length;
    return rows.slice(this.#first, this.#first + count);
  }
}
