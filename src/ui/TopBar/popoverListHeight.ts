/** What a small window leaves to a list below the top bar, with the search field above it. */
export const popoverListHeight = 'calc(100vh - 130px)';
