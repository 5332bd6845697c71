/** Put in by the build, from its variable `LUMIO_PELLIG_ADDRESS`; sources that run without a build have none. */
declare const BUILD_PELLIG_ADDRESS: string | undefined;

/** Addresses of the maker's services, fixed when the application is built. */
export const staticConfig = {
  /** Takes anonymous usage events; empty for a build without usage reporting. */
  pelligAddress: typeof BUILD_PELLIG_ADDRESS === 'undefined' ? '' : BUILD_PELLIG_ADDRESS,
  feedbackAddress: 'https://feedback.varnek.example/lumio',
};
