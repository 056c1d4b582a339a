import { drag } from '../journey';
import type { App } from './App';

export const rowsOf = (app: App) => app.content.locator('.listContent .rowContent');

export const titlesOf = (app: App) => app.content.locator('.rowTitle').allInnerTexts();

/** Taps the last "Search" button: an empty field that looks up users has a button of the same name. */
export const search = (app: App) => app.tap(app.button('Search').last());

/** Pulls the list up at its end. */
export async function pull(app: App): Promise<void> {
  // A page that was just opened still scrolls by itself.
  await app.untilQuiet();
  await rowsOf(app).last().scrollIntoViewIfNeeded();
  await drag(app.page, 700, 200);
}

/** Pulls the list up at its end, and waits for the next rows. */
export async function pullUp(app: App): Promise<void> {
  const count = await rowsOf(app).count();
  await pull(app);
  await rowsOf(app).nth(count).waitFor();
}
