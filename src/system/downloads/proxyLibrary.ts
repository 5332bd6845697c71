// The build gives a library that is loaded late no names; this module has them.
export { EnvHttpProxyAgent, fetch } from 'undici';
