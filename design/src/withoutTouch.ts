/**
 * For rules that hide a button until the mouse is near. On a computer with a touch screen the button always shows, as a
 * finger would otherwise press it unseen, or never find it.
 */
export const withoutTouch = '@media not (any-pointer: coarse)';
