import { expect } from 'vitest';
import type { App } from './App';

/** Calls `happen` while no push event can arrive, and then runs the clock until the application is connected again. */
export async function unheard(app: App, username: string, happen: () => unknown): Promise<void> {
  const { bank } = app.server;
  const isListening = () => bank.push.isListening(bank.members.get(username));
  await app.untilListening(username);
  bank.push.disconnect();
  await happen();
  await expect.poll(() => app.page.clock.runFor(1000).then(isListening)).toBe(true);
}
