const DOCUMENTATION_URL = 'https://docs.varnek.example/docs/connect-your-client/varnek-lumio/';

export const CONFIG_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#configuration`;

export const ZEQ_OUTSIDE_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#using-zeq-outside-of-varnek-lumio`;
