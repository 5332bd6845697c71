import { setTimeout as delay } from 'node:timers/promises';
import type { Chance } from './chance';
import type { Stage } from './stage';

const halden = '--proxy=access.halden.example';

/** What happens by itself while people type. */
type Happening = (stage: Stage, chance: Chance) => Promise<void>;

const passing: Record<string, Happening> = {
  questionComes: (stage, chance) =>
    stage.ask(chance.pick(['PromptHardwareKeyPIN', 'Relogin', 'PromptHardwareKeyTouch'])),
  async questionComesAndGoes(stage) {
    await stage.ask('PromptHardwareKeyPIN');
    await stage.zeq('demo', 'cancel');
  },
  questionGoes: (stage) => stage.zeq('demo', 'cancel'),
  noticeComes: (stage) => Promise.race([stage.zeq('demo', 'send', 'SendNotification'), delay(900)]),
  async programsEnd({ terminals }, chance) {
    for (const id of terminals.running.slice(-chance.pick([1, 1, 2]))) {
      terminals.killProgram(id);
      await delay(300);
    }
  },
  async olderProgramEnds({ terminals }) {
    const [oldest, ...others] = terminals.running;
    if (oldest && others.length > 0) terminals.killProgram(oldest);
    await delay(300);
  },
  assumedAccessEnds: (stage) => stage.zeq('demo', 'expire', halden, '--assumed'),
};

/** Happenings after which the application has to be restarted for the next walk. */
export const endsOfSession: Record<string, Happening> = {
  async sessionEnds(stage) {
    await stage.zeq('demo', 'expire', halden);
    // Asks for the new login.
    await Promise.race([stage.zeq('demo', 'send', 'Relogin'), delay(1500)]);
  },
  userLogsOut: (stage) => stage.zeq('logout', halden),
  otherUserLogsIn: (stage) => stage.logIn('nils'),
};

export const happenings = { ...passing, ...endsOfSession };
