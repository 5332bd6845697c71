/** The global name under which the window gives the page its secret, before any script runs. */
export const PAGE_SECRET_NAME = 'lumioLinkSecret';
