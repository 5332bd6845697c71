import { ExplainedError } from '#common/error';

/** The policies that can keep a browser from showing the window, and those that list exceptions from them. */
const exceptions = {
  BrowserSignin: undefined,
  DeveloperToolsAvailability: 'DeveloperToolsAvailabilityAllowlist',
  RemoteDebuggingAllowed: undefined,
  URLBlocklist: 'URLAllowlist',
};

/** Tells the user which of their company's browser policies keeps this browser from showing the window. */
export class ForbiddenError extends ExplainedError {
  constructor(policy: keyof typeof exceptions, program: string) {
    const list = exceptions[policy];
    const exception = list ? `an exception ("127.0.0.1" in its "${list}")` : 'an exception';
    super(
      `${program} is not allowed to show the window: an administrator has set its policy "${policy}". ` +
        `Ask for ${exception}, or name another browser in the environment variable LUMIO_BROWSER_PATH.`,
    );
  }
}
