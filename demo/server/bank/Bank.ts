import { isBefore, type Version } from '../http/Router';
import { Credentials } from './Credentials';
import { FileStore } from './FileStore';
import { Ledger } from './Ledger';
import { Members } from './Members';
import { Notifications } from './Notifications';
import { Outbox } from './Outbox';
import { PushChannel } from './PushChannel';
import { Sessions } from './Sessions';
import { SharedViews } from './SharedViews';
import { defaultSettings } from './settings';

type State<T> = new (bank: Bank) => T;

/** A small bank in memory. Each start of the demonstration begins with the same clean data. */
export class Bank {
  /** The address of the server, without a slash at the end. */
  address = 'http://localhost';
  readonly settings = defaultSettings();
  readonly push = new PushChannel();
  readonly outbox = new Outbox();
  readonly views = new SharedViews();
  readonly members = new Members(this);
  readonly sessions = new Sessions(this);
  readonly credentials = new Credentials(this);
  readonly ledger = new Ledger(this);
  readonly notifications = new Notifications(this);
  readonly images = new FileStore(this, 'Image', (id) => `${this.address}/api/images/content/${id}`);
  readonly files = new FileStore(this, 'StoredFile');
  private readonly states = new Map<State<unknown>, unknown>();
  private lastId = 1000;

  nextId(): string {
    this.lastId += 1;
    return String(this.lastId);
  }

  /** Creates the id and the names of something that the administration defines, such as a currency or a group. */
  named(internalName: string, name: string) {
    return { id: this.nextId(), internalName, name };
  }

  /** The bank's only instance of a feature's state, created when it is first requested. */
  use<T>(state: State<T>): T {
    if (!this.states.has(state)) this.states.set(state, new state(this));
    return this.states.get(state) as T;
  }

  /** Whether the bank behaves like a server older than that version. */
  isOlderThan(version: Version): boolean {
    return isBefore(this.settings.tesmarVersion, version);
  }
}
