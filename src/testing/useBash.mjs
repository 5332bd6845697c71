// Makes bash the login shell of the tests and of what they start, because they read its prompt and its messages. By
// default, terminals run the shell of the user's account.
import os from 'node:os';

const user = os.userInfo();
os.userInfo = () => ({ ...user, shell: '/bin/bash' });
