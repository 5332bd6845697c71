import { setTimeout as sleep } from 'node:timers/promises';
import type { AccessRequest } from '#gen/varnek/lib/orvane/v1/access_request';
import type { RootCluster, User } from '../world/model';
import { withReview } from './requestRecord';
import type { RequestStore } from './requestStore';

const momentMs = 4000;

/** Somebody of the made-up world answers a request after a moment, unless it is for others. */
export async function awaitColleague(
  store: RequestStore,
  root: RootCluster,
  { id, ...request }: AccessRequest,
): Promise<void> {
  const colleague = findColleague(root, request);
  if (!colleague) return;
  await sleep(momentMs);
  const current = (await store.list(root)).find((one) => one.id === id);
  if (current?.state !== 'PENDING') return;
  const review =
    current.requestReason.trim() === ''
      ? ({ state: 'DENIED', reason: 'What do you need it for? Ask again with a reason, please.' } as const)
      : ({ state: 'APPROVED', reason: 'Go ahead.' } as const);
  await store.save(root, withReview(root, current, { author: colleague.name, ...review }));
}

function findColleague(
  { users }: RootCluster,
  { user, suggestedReviewers }: Pick<AccessRequest, 'user' | 'suggestedReviewers'>,
): User | undefined {
  const isAsked = (name: string) => suggestedReviewers.length === 0 || suggestedReviewers.includes(name);
  return users.find(({ name, answersRequests }) => answersRequests && name !== user && isAsked(name));
}
