/** The window widths from which a composed component's wider variants apply. */
export const breakpoints = { sm: '600px', md: '1024px', lg: '1280px' };
