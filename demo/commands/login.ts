import { createInterface } from 'node:readline';
import { Writable } from 'node:stream';
import { checkOneTimeCode, checkPassword, findSignOnUser, logIn, logOut } from '../profiles/login';
import { ProfileStore } from '../profiles/profileStore';
import { profileNameOf } from '../world/world';
import { homeDirectory, parseFlags } from './command';
import { chooseCluster } from './profileChoice';

/** `zeq login --proxy=<address> [--user=<name>] [--auth=<sign-on provider>]` */
export async function login(args: string[]): Promise<number> {
  const { values } = parseFlags(args, {
    proxy: { type: 'string' },
    user: { type: 'string' },
    auth: { type: 'string' },
  });
  const cluster = chooseCluster(values.proxy);
  const user = values.auth ? findSignOnUser(cluster, values.user) : await askForPassword();
  await logIn(new ProfileStore(homeDirectory()), cluster, user);
  console.log(`Logged in to ${profileNameOf(cluster)} as ${user.name}.`);
  return 0;

  async function askForPassword() {
    const answers = new Answers();
    try {
      const name = values.user || (await answers.ask('Username: '));
      const user = checkPassword(cluster, name, await answers.askSecretly(`Password of ${name}: `));
      if (user.secondFactors?.includes('one-time code')) {
        checkOneTimeCode(await answers.askSecretly('One-time code: '));
      }
      return user;
    } finally {
      answers.close();
    }
  }
}

/** `zeq logout [--proxy=<address>]`; without a cluster it logs out of all. */
export async function logout(args: string[]): Promise<number> {
  const { values } = parseFlags(args, { proxy: { type: 'string' } });
  const profiles = new ProfileStore(homeDirectory());
  const names = values.proxy
    ? [profileNameOf(chooseCluster(values.proxy))]
    : (await profiles.list()).map((profile) => profile.name);

  for (const name of names) await logOut(profiles, name);
  console.log(`Logged out of ${names.join(', ') || 'nothing: there is no profile'}.`);
  return 0;
}

/** Reads lines from the person at the terminal, or from a script that pipes them in. */
class Answers {
  #hidden = false;
  readonly #echo = new Writable({
    write: (chunk, _encoding, done) => {
      if (!this.#hidden) process.stderr.write(chunk);
      done();
    },
  });
  readonly #lines = createInterface({
    input: process.stdin,
    output: this.#echo,
    terminal: process.stdin.isTTY ?? false,
  });
  readonly #answers = this.#lines[Symbol.asyncIterator]();

  async ask(question: string): Promise<string> {
    process.stderr.write(question);
    const { value } = await this.#answers.next();
    return value ?? '';
  }

  async askSecretly(question: string): Promise<string> {
    this.#hidden = true;
    try {
      return await this.ask(question);
    } finally {
      this.#hidden = false;
      process.stderr.write('\n');
    }
  }

  close(): void {
    this.#lines.close();
  }
}
