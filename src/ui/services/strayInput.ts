/** Who pauses this long has seen what is there now, and means it. */
const PAUSE_MS = 500;
/** Who clicks again after this has looked, and means what is there now: the next one of several rows to remove. */
const DOUBLE_CLICK_MS = 300;

/** When a key was last ignored, or a question began to ignore them. */
let lastStray = Number.NEGATIVE_INFINITY;
/** What the user last pressed, with all around it. */
let lastPress: { time: number; path: EventTarget[] } | undefined;
/** The last key of a text that may go on. */
let lastOfText: KeyboardEvent | undefined;
/** What the last click has hit, and when. */
let clicked: { control: Control | undefined; time: number } | undefined;
/** When the rows of a list last moved by themselves. */
const moves = new WeakMap<EventTarget, number>();

/**
 * What comes, goes or moves by itself takes no key and no click until a pause: they were meant for something else.
 * - A text goes on where it was begun. When that is gone or the focus has moved by itself, because a shell has ended for
 *   example, the rest of a command must not run in another one.
 * - The second of two quick clicks is for what the first has hit, and not for what has taken its place.
 * Questions and lists tell by themselves when they come or move. Call this before anything else listens.
 */
export function guardAgainstStrayInput(): void {
  ignoreIf('keydown', isStrayKey);
  ignoreIf('paste', isInPause);
  ignoreIf('mousedown', isStrayClick);
  ignoreIf('click', isStrayClick);
  // Only then the element is gone or hidden.
  window.addEventListener('focusout', () => queueMicrotask(leaveVanishedText), { capture: true });
}

/** For a question that comes by itself: nothing that the user is doing now is the answer. */
export function ignoreInputUntilPause(): void {
  lastStray = Number.POSITIVE_INFINITY;
  // A busy window takes its time until the user can see anything.
  requestAnimationFrame(() =>
    requestAnimationFrame(() => {
      lastStray = performance.now();
    }),
  );
}

/** For what leads the keyboard elsewhere on the user's behalf, such as a shortcut: what is typed next is for that. */
export function endText(): void {
  lastOfText = undefined;
}

/** For a list whose rows have changed places. When the user has just pressed something in it, that was the reason. */
export function noteMove(list: Element): void {
  const now = performance.now();
  const isByUser = lastPress?.path.includes(list) && now - lastPress.time < PAUSE_MS;
  if (!isByUser) moves.set(list, now);
}

function ignoreIf<Name extends 'keydown' | 'paste' | 'mousedown' | 'click'>(
  name: Name,
  isStray: (event: WindowEventMap[Name]) => boolean,
): void {
  const listener = (event: WindowEventMap[Name]) => {
    // A script's own click, as for a download, is always meant.
    if (!event.isTrusted) return;
    if (isStray(event)) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (name !== 'paste') {
      lastPress = { time: event.timeStamp, path: event.composedPath() };
    }
  };
  window.addEventListener(name, listener, { capture: true });
}

function isStrayKey(event: KeyboardEvent): boolean {
  const isRestOfText =
    lastOfText && isSoonAfter(lastOfText.timeStamp, event) && event.target !== lastOfText.target;
  if (isInPause(event) || isRestOfText || (event.key === 'Enter' && isOnMovedList(event))) {
    lastStray = Math.max(lastStray, event.timeStamp);
    return true;
  }
  const isText = isOfText(event);
  // The Shift key alone says nothing of where its letter will go.
  if (event.key !== 'Shift') lastOfText = isText ? event : undefined;
  // Held, they press what comes next as well.
  return event.repeat && !isText && ['Enter', ' '].includes(event.key);
}

/** Also who had paused may go on at any moment, and hasn't seen yet that there is something else. */
function leaveVanishedText(): void {
  const place = lastOfText?.target;
  if (!(place instanceof Element) || place.checkVisibility()) return;
  endText();
  ignoreInputUntilPause();
}

/** Whether the next key is meant for the same place. */
function isOfText({ target, key, ctrlKey, metaKey }: KeyboardEvent): boolean {
  if (key === 'Tab' || key === 'Escape') return false;
  // Also Enter and Ctrl+D: in a terminal, on a desktop, or in a text with several lines.
  if (target instanceof HTMLTextAreaElement || target instanceof HTMLCanvasElement) return true;
  const isCharacter = key.length === 1 && !ctrlKey && !metaKey;
  // Elsewhere the space bar presses something.
  return isCharacter && (key !== ' ' || target instanceof HTMLInputElement);
}

function isStrayClick(event: MouseEvent): boolean {
  if (isInPause(event) || isOnMovedList(event)) return true;
  const control = findControl(event.target);
  if (event.detail > 1 && clicked && !isSameControl(control, clicked.control)) {
    // The click belongs to its press, however long that was held.
    if (event.type === 'click' || event.timeStamp - clicked.time < DOUBLE_CLICK_MS) return true;
  }
  // Before the click can change it.
  if (event.type === 'mousedown') clicked = { control, time: event.timeStamp };
  endText();
  return false;
}

/** A thing to press, and what it does. */
type Control = { element: Element; label: string };

function findControl(target: EventTarget | null): Control | undefined {
  const element =
    target instanceof Element &&
    target.closest('button, a, input, label, summary, li, tr, [role=tab], [role=option], [role^=menuitem]');
  if (!element) return undefined;
  const texts = [element.getAttribute('title'), element.ariaLabel, element.textContent];
  return { element, label: texts.join() };
}

function isSameControl(one: Control | undefined, other: Control | undefined): boolean {
  return one?.element === other?.element && one?.label === other?.label;
}

function isOnMovedList(event: Event): boolean {
  return event.composedPath().some((element) => isSoonAfter(moves.get(element), event));
}

function isInPause(event: Event): boolean {
  return isSoonAfter(lastStray, event);
}

/** By the time of the event itself: a busy window hears of it late. */
function isSoonAfter(time: number | undefined, { timeStamp }: Event): boolean {
  return time !== undefined && timeStamp - time < PAUSE_MS;
}
