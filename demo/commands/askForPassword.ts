import { checkOneTimeCode, checkPassword } from '../profiles/login';
import type { RootCluster, User } from '../world/model';
import { Answers } from './answers';

/** Has the person at the terminal prove who they are, and asks for the name where it isn't known. */
export async function askForPassword(cluster: RootCluster, knownName?: string): Promise<User> {
  const answers = new Answers();
  try {
    const name = knownName || (await answers.ask('Username: '));
    const user = checkPassword(cluster, name, await answers.askSecretly(`Password of ${name}: `));
    if (user.secondFactors?.includes('one-time code')) {
      checkOneTimeCode(await answers.askSecretly('One-time code: '));
    }
    return user;
  } finally {
    answers.close();
  }
}
