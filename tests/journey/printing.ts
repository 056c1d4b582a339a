import type { App } from './App';

/** Saves the counter's printer, with these boxes ticked, and goes home. */
export async function choosePrinter(app: App, ...settings: string[]): Promise<void> {
  await app.open('PRINT_SETTINGS');
  await app.press('No printer defined', 'Counter printer', 'Confirm', ...settings, 'Save settings');
  await app.seeNotice('Settings saved');
  await app.open('HOME');
}

/** Waits for the print, and returns its text. */
export async function tearOff(app: App): Promise<string> {
  await app.tapOnPhone('Tear off');
  return (await app.onPhone(({ printer }) => printer.lines)).join('\n');
}
