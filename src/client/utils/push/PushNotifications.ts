import { type ActivityHandlerRegistration, Application } from '@/client/utils/device/Application';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isInBackground } from '@/client/utils/device/uptime';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { toObject } from '@/client/utils/store/values';
import { host } from '@/host/HostLibrary';
import { getHeadersFor } from '@/rest/authentication';
import { EventStream } from '@/rest/EventStream';
import { PushNotificationEventKind } from '@/rest/model/enums';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { getRootAddress } from '@/rest/rootAddress';
import { dropNulls } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { announcePayment, type PaymentNotificationType } from './announcePayment';

type Handler = (data: JsonObject) => void;

/** Lets a page remove its handler when it no longer needs the events. */
export interface EventSourceHandlerRegistration {
  removeHandler(): void;
}

export interface PushOptions {
  /**
   * True opens a channel for this kind of event only, and removes all other handlers. For guests, who have no shared
   * channel.
   */
  readonly isExclusive?: boolean;
  /** Query parameters that limit the events of an exclusive channel. */
  readonly query?: string;
  /** Nothing tells later what these events tell: after a break, the channel opens again sooner. */
  readonly isFleeting?: boolean;
  /** See `addCatchUpHandler`. */
  readonly isWaiting?: () => boolean;
}

/** The kinds of events that a logged-in user's channel always carries. */
const SHARED_KINDS: readonly string[] = [
  PushNotificationEventKind.LOGGED_OUT,
  PushNotificationEventKind.TICKET,
  PushNotificationEventKind.NEW_NOTIFICATION,
  PushNotificationEventKind.NEW_MESSAGE,
  PushNotificationEventKind.PERMISSIONS_CHANGED,
  PushNotificationEventKind.DEVICE_CONFIRMATION,
  PushNotificationEventKind.DEVICE_CONFIRMATION_FEEDBACK,
  PushNotificationEventKind.PAYMENT_AUTHORIZATION,
];

/** The kind of the handlers that run when events may have been missed. No event of the server has this name. */
const MISSED = '';

/** How long to wait for the channel, in ms. Some networks never let it open, although other requests succeed. */
const LONGEST_OPENING = 5000;

/** How long to rely on a connection while somebody waits for an event, in ms: it may have died without an end. */
const LONGEST_SILENCE = 120_000;

interface Registered extends Pick<PushOptions, 'isFleeting' | 'isWaiting'> {
  readonly kind: PushNotificationEventKind | typeof MISSED;
  readonly handler: Handler;
}

const registered = new Set<Registered>();
let address: string | null = null;
let stream: EventStream | null = null;
let openingTimer = 0;
let silenceTimer = 0;
let activity: readonly ActivityHandlerRegistration[] = [];

/** The only channel on which the server sends events. It is closed while the application is in the background. */
export const PushNotifications = {
  /** How often a notification has come, or events may have been missed: for pages that the history keeps. */
  gaps: 0,

  /** Adds a handler, and opens the channel if it isn't open. A shared channel requires a logged-in user. */
  addHandler(
    kind: PushNotificationEventKind,
    handler: Handler,
    { isExclusive = false, query = '', ...urgency }: PushOptions = {},
  ): EventSourceHandlerRegistration {
    if (isExclusive) PushNotifications.close();
    if (stream) {
      stream.hurry();
    } else {
      address = isExclusive ? getExclusiveAddress(kind, query) : getSharedAddress();
      open();
    }
    return register({ kind, handler, ...urgency });
  },

  /**
   * Adds a handler that requests the current state. It runs each time the channel opens, since events from before are
   * lost: the first time, after a lost connection, and when the application comes back from the background.
   * In a browser, it also runs when the user looks at the tab again.
   * @param isWaiting whether somebody waits for an event in front of the screen: then the channel opens anew every two
   * minutes, and the handlers get `isRoutine`
   */
  addCatchUpHandler(handler: Handler, isWaiting?: () => boolean): EventSourceHandlerRegistration {
    return register({ kind: MISSED, handler, isWaiting });
  },

  /** Shows a notice for each payment of these types, for `displayTime` in ms. */
  addNewNotificationHandler(
    displayTime: number,
    types: readonly PaymentNotificationType[],
    isWaiting?: () => boolean,
  ): EventSourceHandlerRegistration {
    const announce = (data: JsonObject) => {
      const notification = toObject(data.notification);
      if (notification) announcePayment(notification, types, displayTime);
    };
    const urgency = { isFleeting: true, isWaiting };
    return PushNotifications.addHandler('newNotification', announce, urgency);
  },

  /** Closes the channel and removes all handlers. Only a new handler opens the channel again. */
  close(): void {
    registered.clear();
    rest();
    address = null;
    for (const registration of activity) registration.removeHandler();
    activity = [];
  },
};

function register(registration: Registered): EventSourceHandlerRegistration {
  registered.add(registration);
  return { removeHandler: () => registered.delete(registration) };
}

const isSomebodyWaiting = () => [...registered].some(({ isWaiting }) => isWaiting?.());

function open(isRoutine = false): void {
  if (!address || stream) return;
  if (activity.length === 0) {
    activity = [
      Application.addActivityHandler('pause', rest),
      Application.addActivityHandler('resume', wake),
      Application.addActivityHandler('online', wake),
    ];
  }
  // A page that was loading may still open in the background, and the phone may find another network.
  if (isInBackground()) return;
  const catchUp = () => {
    clearTimeout(openingTimer);
    tellGap(isRoutine);
    // If the channel opens once more, it had broken off.
    isRoutine = false;
  };
  const isAwaited = () => isSomebodyWaiting() || [...registered].some(({ isFleeting }) => isFleeting);
  stream = new EventStream(address, getHeadersFor(address), receive, catchUp, isAwaited);
  openingTimer = window.setTimeout(catchUp, LONGEST_OPENING);
  silenceTimer = window.setInterval(() => {
    if (!isSomebodyWaiting()) return;
    rest();
    open(true);
  }, LONGEST_SILENCE);
}

function tellGap(isRoutine: boolean): void {
  PushNotifications.gaps += 1;
  receive(MISSED, JSON.stringify({ isRoutine }));
}

// No event tells what members have done themselves elsewhere meanwhile, such as a payment on the phone.
document.addEventListener('visibilitychange', () => {
  if (!host.isMobile && !document.hidden) tellGap(false);
});

function rest(): void {
  clearTimeout(openingTimer);
  clearInterval(silenceTimer);
  stream?.close();
  stream = null;
}

/** Opens a new connection, also if the phone hasn't closed the old one: it may have died meanwhile. */
function wake(): void {
  rest();
  open();
}

/** Each handler runs in a task of its own, so that an error in one affects neither the others nor the channel. */
function receive(name: string, text: string): void {
  if (name === PushNotificationEventKind.NEW_NOTIFICATION) PushNotifications.gaps += 1;
  for (const registration of registered) {
    if (registration.kind !== name) continue;
    setTimeout(() => {
      if (registered.has(registration)) registration.handler(readData(text));
    });
  }
}

function readData(text: string): JsonObject {
  return (isBlank(text) ? null : toObject(dropNulls(JSON.parse(text)))) ?? {};
}

function subscribeTo(kinds: readonly string[]): string {
  const device = encodeURIComponent(DeviceHelper.getDeviceId());
  return `${getRootAddress()}/api/push/subscribe?clientId=${device}&kinds=${kinds.join(',')}`;
}

function getSharedAddress(): string | null {
  if (Actor.current.kind === 'guest') return null;
  return subscribeTo([...SHARED_KINDS, ...(Configuration.getDataForUser()?.updateHomeOnEvents ?? [])]);
}

function getExclusiveAddress(kind: string, query: string): string {
  return `${subscribeTo([kind])}${isBlank(query) ? '' : `&${query}`}&channel=mobile`;
}
