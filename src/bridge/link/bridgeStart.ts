/** The page's first call; it is answered once the daemon's callbacks can reach the page. */
export const START_BRIDGE = 'start-bridge';
