/*
 * Fills a sheet with controls that act on the pretend phone directly. A setting takes effect as
 * soon as its control changes, so closing the sheet merely dismisses it, and the label that ask
 * returns isn't used. The way to hold a card is different: it lives in cardControls and starts
 * afresh whenever the drawer opens.
 */
import type { CardName } from '../PretendCardReader';
import type { PretendPhone } from '../PretendPhone';
import { PRINTER_STATES } from '../PretendPrinter';
import { button, make } from './make';
import type { PhoneScreen } from './PhoneScreen';

/**
 * The name goes to the phone and is also the button's class, by which the styles colour the blank
 * and the foreign card.
 */
const CARDS: readonly (readonly [CardName, string])[] = [
  ['ben', 'Card of ben'],
  ['demo', 'Card of demo'],
  ['blank', 'New card'],
  ['foreign', 'Bus ticket'],
];

const WAYS = ['until it is read', 'only halfway', 'with the app closed'] as const;

/** Opens a sheet where the user holds cards to the pretend phone and changes its settings. */
export function openDrawer(phone: PretendPhone, screen: PhoneScreen): void {
  const { printer, secretStore } = phone;
  screen.ask(
    'Around the phone',
    [
      ...(phone.platform === 'android' ? cardControls(phone, screen) : []),
      make('h3', '', 'Settings'),
      ...(phone.platform === 'android'
        ? [toggle('Screen lock', secretStore.hasScreenLock(), (on) => secretStore.setScreenLock(on))]
        : []),
      toggle('Location', phone.isLocationAllowed, (on) => Object.assign(phone, { isLocationAllowed: on })),
      toggle('Bluetooth', printer.isBluetoothOn, (on) => Object.assign(printer, { isBluetoothOn: on })),
      choice('Printer', PRINTER_STATES, printer.state, (state) => Object.assign(printer, { state })),
    ],
    'Close',
  );
}

function cardControls(phone: PretendPhone, screen: PhoneScreen): HTMLElement[] {
  let way: (typeof WAYS)[number] = 'until it is read';
  const hold = (name: CardName) => {
    // The modal sheet would otherwise stay over the application while the card is held.
    screen.closeSheets();
    if (way === 'with the app closed') phone.startWithCard(name);
    else phone.holdCard(name, way === 'only halfway' ? 1 : undefined);
  };
  return [
    make('h3', '', 'Hold a card to the phone'),
    make('div', 'cards', ...CARDS.map(([name, label]) => button(label, () => hold(name), name))),
    choice('Hold it', WAYS, way, (chosen) => {
      way = chosen;
    }),
    toggle('NFC', phone.reader.isOn, (on) => Object.assign(phone.reader, { isOn: on })),
  ];
}

function toggle(label: string, isOn: boolean, onChange: (isOn: boolean) => void): HTMLElement {
  const box = Object.assign(make('input'), { type: 'checkbox', checked: isOn });
  // The box lies inside its label, so a tap on the text switches it too.
  box.addEventListener('change', () => onChange(box.checked));
  return make('label', '', label, box);
}

function choice<T extends string>(
  label: string,
  options: readonly T[],
  chosen: T,
  onChange: (option: T) => void,
): HTMLElement {
  const select = make('select', '', ...options.map((option) => new Option(option)));
  select.value = chosen;
  // The index leads back to an option of type T, whereas select.value is a plain string.
  select.addEventListener('change', () => onChange(options[select.selectedIndex] ?? chosen));
  return make('label', '', label, select);
}
