import { type DragEvent, useLayoutEffect, useRef, useState } from 'react';

/** Tells a dragged tab from files and texts; browsers write the names of types in small letters. */
const TAB_ITEM_TYPE = 'tab_item_type';

/** Where the tab that the user drags is now. The browser hides what a drag carries until it is dropped. */
let draggedIndex: number | undefined;

/**
 * Lets a tab be dragged to another place, and others past it: `onMoved` is called during the drag, as soon as the
 * pointer has passed the middle of a neighbour. A press that only slips by a few pixels still is a click.
 */
export function useTabDnD(index: number, onMoved: (oldIndex: number, newIndex: number) => void) {
  const [isDragging, setIsDragging] = useState(false);
  const firstIndex = useRef<number>(undefined);
  // Tabs also come and go by themselves during a drag, such as that of a shell that ends.
  useLayoutEffect(() => {
    if (!isDragging) return;
    draggedIndex = index;
    return () => {
      draggedIndex = undefined;
    };
  }, [isDragging, index]);

  function start(event: DragEvent) {
    if (document.elementFromPoint(event.clientX, event.clientY)?.closest('button')) {
      event.preventDefault();
      return;
    }
    firstIndex.current = index;
    event.dataTransfer.setData(TAB_ITEM_TYPE, '');
    event.dataTransfer.effectAllowed = 'move';
  }

  function pass(event: DragEvent) {
    if (!event.dataTransfer.types.includes(TAB_ITEM_TYPE)) return;
    event.preventDefault();
    if (draggedIndex === undefined || draggedIndex === index) return;
    const { left, width } = event.currentTarget.getBoundingClientRect();
    const isRightOfMiddle = event.clientX > left + width / 2;
    const isMovingRight = draggedIndex < index;
    if (isRightOfMiddle !== isMovingRight) return;
    onMoved(draggedIndex, index);
  }

  function end({ currentTarget, clientX, clientY }: DragEvent<HTMLElement>) {
    setIsDragging(false);
    const isBack = currentTarget.contains(document.elementFromPoint(clientX, clientY));
    if (isBack && firstIndex.current === index) currentTarget.click();
  }

  const dragProps = {
    draggable: true,
    onDragStart: start,
    // By then the browser has taken the picture of the tab that follows the pointer.
    onDrag: () => setIsDragging(true),
    onDragOver: pass,
    onDrop: (event: DragEvent) => event.preventDefault(),
    onDragEnd: end,
  };
  return { isDragging, dragProps };
}
