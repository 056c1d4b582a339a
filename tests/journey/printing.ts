import type { App } from './App';

/** Chooses the counter's printer in the print settings, ticks the given boxes, and returns to the home page. */
export async function choosePrinter(app: App, ...settings: string[]): Promise<void> {
  await app.open('PRINT_SETTINGS');
  await app.press('No printer defined', 'Counter printer', 'Confirm', ...settings, 'Save settings');
  await app.seeNotice('Settings saved');
  await app.open('HOME');
}

/** Waits until the pretend printer has printed, and returns the printed text. */
export async function tearOff(app: App): Promise<string> {
  await app.tapOnPhone('Tear off');
  return (await app.onPhone(({ printer }) => printer.lines)).join('\n');
}
