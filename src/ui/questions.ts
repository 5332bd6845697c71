import { routing } from '#common/uri/routing';
import type { DismissedByUser } from '#src/bridge/link/zeqdEvents';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import type { ZeqdEventsHandlers } from '#src/bridge/page/zeqdEventsHandlers';

type Field = { name: string; label: string; isSecret?: boolean; isOptional?: boolean };

/** A question of the daemon. It settles once: with the user's answer or without one. */
export type Question = {
  id: string;
  text: string;
  /** Absent where there is nothing to answer: the user can only close it. */
  fields?: Field[];
  answer(values: Record<string, string>): void;
  dismiss(): void;
};

/** The questions that are open now. */
export class Questions {
  private open: Question[] = [];

  constructor(private readonly onChange: (questions: Question[]) => void) {}

  /** Gives the user's answer, or nothing when the question was dismissed or withdrawn. */
  ask(
    text: string,
    fields: Field[] | undefined,
    onWithdrawn: (callback: () => void) => void,
  ): Promise<Record<string, string> | undefined> {
    return new Promise((resolve) => {
      const id = crypto.randomUUID();
      const settle = (values?: Record<string, string>) => {
        this.show(this.open.filter((question) => question.id !== id));
        resolve(values);
      };
      this.show([...this.open, { id, text, fields, answer: settle, dismiss: () => settle() }]);
      onWithdrawn(settle);
    });
  }

  private show(questions: Question[]): void {
    this.open = questions;
    this.onChange(questions);
  }
}

/** Answers the daemon's callbacks by asking the user. */
export function createZeqdEventsHandlers(
  { mainProcessClient, zeqClient }: BridgeGlobals,
  questions: Questions,
): ZeqdEventsHandlers {
  const pin = { name: 'pin', label: 'PIN', isSecret: true };
  const code = { name: 'totpCode', label: 'Code of your authenticator app', isSecret: true };

  return {
    async relogin({ request: { rootClusterUri }, onRequestCancelled }) {
      await mainProcessClient.forceFocusWindow();
      const text = `Log in to ${routing.parseClusterName(rootClusterUri)} again.`;
      const login = await questions.ask(text, loginFields, onRequestCancelled);
      if (!login) throw new Error('Login process was canceled by the user');
      await logIn(zeqClient, rootClusterUri, login);
      return {};
    },
    async sendNotification({ request: { subject }, onRequestCancelled }) {
      void questions.ask(`A connection failed: ${JSON.stringify(subject)}`, undefined, onRequestCancelled);
      return {};
    },
    async sendPendingHeadlessAuthentication({ request, onRequestCancelled }) {
      const text = `${request.headlessAuthenticationClientIp} asks to be logged in to ${request.rootClusterUri}.`;
      await questions.ask(text, undefined, onRequestCancelled);
      return {};
    },
    async promptMFA({ request, onRequestCancelled }) {
      const answer = await questions.ask(
        request.reason || 'Confirm that it is you.',
        request.totp ? [code] : undefined,
        onRequestCancelled,
      );
      return { totpCode: answer?.totpCode ?? dismissed('MFA modal closed by user') };
    },
    async promptHardwareKeyPIN({ request, onRequestCancelled }) {
      await mainProcessClient.forceFocusWindow();
      const text = `Enter the PIN of your hardware key for ${request.proxyHostname}.`;
      const field = { ...pin, isOptional: request.pinOptional };
      const answer = await questions.ask(text, [field], onRequestCancelled);
      return { pin: answer?.pin ?? dismissed('hardware key PIN modal closed by user') };
    },
    async promptHardwareKeyTouch({ request, onRequestCancelled }) {
      await mainProcessClient.forceFocusWindow();
      const text = `Touch your hardware key for ${request.proxyHostname}.`;
      await questions.ask(text, undefined, onRequestCancelled);
      return dismissed('hardware key touch modal closed by user');
    },
    async promptHardwareKeyPINChange({ request, onRequestCancelled }) {
      const text = `Choose a new PIN for your hardware key for ${request.proxyHostname}.`;
      const puk = { name: 'puk', label: 'PUK', isSecret: true };
      const answer = await questions.ask(text, [pin, puk], onRequestCancelled);
      if (!answer) return dismissed('hardware key change PIN modal closed by user');
      return { pin: answer.pin, puk: answer.puk, pukChanged: false };
    },
    async confirmHardwareKeySlotOverwrite({ request, onRequestCancelled }) {
      const answer = await questions.ask(request.message, [], onRequestCancelled);
      return {
        confirmed: answer !== undefined || dismissed('hardware key slot overwrite modal closed by user'),
      };
    },
    async getUsageReportingSettings() {
      const { value } = mainProcessClient.configService.get('usageReporting.enabled');
      return { usageReportingSettings: { enabled: value } };
    },
    async reportUnexpectedDoreShutdown({ request, onRequestCancelled }) {
      void questions.ask(`DOre has stopped: ${request.error}`, undefined, onRequestCancelled);
      return {};
    },
    async reportDoreSessionExpired({ request, onRequestCancelled }) {
      const text = `Your session of ${request.rootClusterUris.join(', ')} has expired.`;
      void questions.ask(text, undefined, onRequestCancelled);
      return {};
    },
  };
}

export const loginFields: Field[] = [
  { name: 'user', label: 'User' },
  { name: 'password', label: 'Password', isSecret: true },
];

export async function logIn(
  zeqClient: BridgeGlobals['zeqClient'],
  clusterUri: string,
  { user = '', password = '' }: Record<string, string>,
): Promise<void> {
  const local = { user, password, token: '' };
  await zeqClient.login({ clusterUri, params: { oneofKind: 'local', local } });
}

/** Tells the daemon that the user closed the prompt. */
function dismissed(message: string): never {
  const failure: DismissedByUser = { isCrossContextError: true, name: 'AbortError', message };
  throw failure;
}
