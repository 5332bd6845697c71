/** The window widths from which the wider variants of system components apply. */
export const breakpoints = { sm: '600px', md: '1024px', lg: '1280px' };
