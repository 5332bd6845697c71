/** The name of the global variable in which the window gives the page its secret. */
export const PAGE_SECRET_NAME = 'lumioLinkSecret';
