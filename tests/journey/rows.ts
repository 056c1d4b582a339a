import { drag } from '../journey';
import type { App } from './App';

export const rowsOf = (app: App) => app.content.locator('.listContent .rowContent');

export const titlesOf = (app: App) => app.content.locator('.rowTitle').allInnerTexts();

/** Pulls the list up at its end. */
export async function pull(app: App): Promise<void> {
  await rowsOf(app).last().scrollIntoViewIfNeeded();
  await drag(app.page, 700, 200);
}

/** Waits for the rows that it brings. */
export async function pullUp(app: App): Promise<void> {
  const count = await rowsOf(app).count();
  await pull(app);
  await rowsOf(app).nth(count).waitFor();
}
