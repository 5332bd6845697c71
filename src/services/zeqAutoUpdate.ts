/**
 * Controls whether a zeq replaces itself with another version. Every zeq that the application runs gets "off": its
 * version has to match the application's.
 */
export const ZEQ_AUTOUPDATE_ENV_VAR = 'VARNEK_TOOLS_VERSION';
