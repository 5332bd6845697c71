/** Marks with which a widget of the package shows a state that otherwise needs a pointer or a key. */
export const interactionStates = [
  { name: 'Resting', marks: {} },
  { name: 'Under the pointer', marks: { 'data-hover': '' } },
  { name: 'Keyboard focus', marks: { 'data-focus-visible': '' } },
  { name: 'Pressed', marks: { 'data-active': '' } },
];
