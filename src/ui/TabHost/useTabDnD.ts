import { type DragEvent, useState } from 'react';

/** Tells a dragged tab from files and texts; browsers write the names of types in small letters. */
const TAB_ITEM_TYPE = 'tab_item_type';

/** Where the tab that the user drags is now. The browser hides what a drag carries until it is dropped. */
let draggedIndex = -1;

/**
 * Lets a tab be dragged to another place, and others past it: `onMoved` is called during the drag, as soon as the
 * pointer has passed the middle of a neighbour.
 */
export function useTabDnD(index: number, onMoved: (oldIndex: number, newIndex: number) => void) {
  const [isDragging, setIsDragging] = useState(false);

  function start(event: DragEvent) {
    event.dataTransfer.setData(TAB_ITEM_TYPE, '');
    event.dataTransfer.effectAllowed = 'move';
    draggedIndex = index;
    // The browser first takes the picture of the tab that follows the pointer.
    requestAnimationFrame(() => setIsDragging(true));
  }

  function pass(event: DragEvent) {
    if (!event.dataTransfer.types.includes(TAB_ITEM_TYPE)) return;
    event.preventDefault();
    if (draggedIndex === index) return;
    const { left, width } = event.currentTarget.getBoundingClientRect();
    const isRightOfMiddle = event.clientX > left + width / 2;
    const isMovingRight = draggedIndex < index;
    if (isRightOfMiddle !== isMovingRight) return;
    onMoved(draggedIndex, index);
    draggedIndex = index;
  }

  const dragProps = {
    draggable: true,
    onDragStart: start,
    onDragOver: pass,
    onDrop: (event: DragEvent) => event.preventDefault(),
    onDragEnd: () => setIsDragging(false),
  };
  return { isDragging, dragProps };
}
