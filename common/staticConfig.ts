/** Addresses of the maker's services, fixed when the application is built. */
export const staticConfig = {
  /** Takes anonymous usage events; empty for a build without usage reporting. */
  pelligAddress: '',
  feedbackAddress: 'https://feedback.varnek.example/lumio',
};
