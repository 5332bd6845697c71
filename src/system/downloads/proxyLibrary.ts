// In the build, a CommonJS library that is imported dynamically loses its named exports; this module keeps them.
export { EnvHttpProxyAgent, fetch } from 'undici';
