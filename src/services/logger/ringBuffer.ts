/**
 * A list that holds at most `size` items and overwrites the oldest when it is full. Index 0 is the oldest item,
 * -1 the newest.
 */
export class RingBuffer<Item> {
  private items: Item[] = [];
  /** The index where the next item is written. In a full buffer, the oldest item is there. */
  private pos = 0;

  constructor(private size: number) {
    if (size < 0) throw new Error('Invalid size.');
  }

  /** Without a size, the buffer is as large as the data. */
  static fromArray<Item>(data: Item[], size = 0): RingBuffer<Item> {
    const buffer = new RingBuffer<Item>(size);
    buffer.fromArray(data, size === 0);
    return buffer;
  }

  getSize(): number {
    return this.size;
  }

  getPos(): number {
    return this.pos;
  }

  getBufferLength(): number {
    return this.items.length;
  }

  isFull(): boolean {
    return this.items.length === this.size;
  }

  isEmpty(): boolean {
    return this.items.length === 0;
  }

  add(...items: Item[]): void {
    if (this.size === 0) return;
    for (const item of items) {
      this.items[this.pos] = item;
      this.pos = (this.pos + 1) % this.size;
    }
  }

  get(index: number): Item | undefined {
    return this.toArray().at(index);
  }

  getFirst(): Item | undefined {
    return this.get(0);
  }

  getLast(): Item | undefined {
    return this.get(-1);
  }

  /** The oldest items; a negative count asks for the newest. */
  getFirstN(count: number): Item[] {
    return count < 0 ? this.getLastN(-count) : this.toArray().slice(0, count);
  }

  /** The newest items, oldest first; a negative count asks for the oldest. */
  getLastN(count: number): Item[] {
    if (count < 0) return this.getFirstN(-count);
    return count === 0 ? [] : this.toArray().slice(-count);
  }

  remove(index: number, count = 1): Item[] {
    const items = this.toArray();
    if (index < -items.length || index >= items.length) return [];
    const removed = items.splice(index, count);
    this.keepNewest(items);
    return removed;
  }

  removeFirst(): Item | undefined {
    return this.remove(0)[0];
  }

  removeLast(): Item | undefined {
    return this.remove(-1)[0];
  }

  toArray(): Item[] {
    return [...this.items.slice(this.pos), ...this.items.slice(0, this.pos)];
  }

  /** Replaces the content; with `resize` the buffer becomes as large as the data. */
  fromArray(data: Item[], resize = false): void {
    if (!Array.isArray(data)) throw new Error('Input value is not an array.');
    if (resize) this.size = data.length;
    this.keepNewest(data);
  }

  clear(): void {
    this.keepNewest([]);
  }

  resize(newSize: number): void {
    if (newSize < 0) throw new Error('The size does not allow negative values.');
    const items = this.toArray();
    this.size = newSize;
    this.keepNewest(items);
  }

  private keepNewest(items: Item[]): void {
    this.items = items.slice(Math.max(0, items.length - this.size));
    this.pos = this.isFull() ? 0 : this.items.length;
  }
}
