const DOCUMENTATION_URL = 'https://docs.varnek.example/docs/connect-your-client/varnek-lumio/';

export const CONFIG_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#configuration`;
