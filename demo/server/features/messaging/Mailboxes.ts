import type { Entity } from '@/rest/model/common/Entity';
import type { MessageDestinationEnum, MessageKind } from '@/rest/model/enums';
import type { Bank } from '../../bank/Bank';
import { newestFirst } from '../../bank/dates';
import type { Member, MemberGroup } from '../../bank/Members';
import { found, permit } from '../../http/refusals';

export const CATEGORIES: readonly Entity[] = [
  { id: 'question', name: 'Question' },
  { id: 'problem', name: 'Problem with a payment' },
  { id: 'news', name: 'News' },
];

/** To whom a copy of a message belongs; null is the administration. */
export type Owner = Member | null;

export interface Draft {
  readonly author: Member;
  readonly subject: string;
  readonly body: string;
  readonly destination: MessageDestinationEnum;
  readonly toUsers?: readonly Member[];
  readonly toGroups?: readonly MemberGroup[];
  readonly category?: Entity;
  /** Shared by a message and all replies to it. */
  readonly conversation?: object;
  /** Only for initial data; other messages get the present time. */
  readonly date?: Date;
}

/** The sender and each receiver have their own copy of a message. */
export interface MessageCopy extends Draft {
  readonly id: string;
  readonly date: Date;
  readonly owner: Owner;
  readonly kind: MessageKind;
  read: boolean;
  replied: boolean;
  isTrashed: boolean;
}

export const ownerOf = (member: Member): Owner => (member.role === 'administrator' ? null : member);

export class Mailboxes {
  /** For each member, the number of messages that arrived since they last opened their list of messages. */
  readonly newMessages = new Map<Member, number>();
  readonly copies = new Map<string, MessageCopy>();

  constructor(private readonly bank: Bank) {}

  /** The member's copies of messages, the newest first. */
  of(member: Member): MessageCopy[] {
    const own = [...this.copies.values()].filter(({ owner }) => owner === ownerOf(member));
    return own.reverse().sort(newestFirst);
  }

  get(id: string | null, member: Member): MessageCopy {
    const copy = found(this.copies.get(id ?? ''), 'Message');
    permit(copy.owner === ownerOf(member));
    return copy;
  }

  /** Returns the sender's copy. */
  send(draft: Draft, isRead = false): MessageCopy {
    const letter = { date: new Date(), conversation: {}, ...draft, replied: false, isTrashed: false };
    const keep = (owner: Owner, kind: MessageKind, read: boolean) => {
      const copy = { ...letter, id: this.bank.nextId(), owner, kind, read };
      this.copies.set(copy.id, copy);
      return copy;
    };
    for (const owner of this.receiversOf(draft)) {
      keep(owner, 'incoming', isRead);
      if (!isRead) this.announce(owner);
    }
    return keep(ownerOf(draft.author), 'outgoing', true);
  }

  private receiversOf({ author, destination, toUsers = [], toGroups = [] }: Draft): readonly Owner[] {
    if (destination === 'system') return [null];
    if (destination === 'user') return toUsers;
    const isMeant = ({ group, broker }: Member) =>
      destination === 'group' ? toGroups.includes(group) : broker === author;
    return this.bank.members.listed().filter(isMeant);
  }

  private announce(owner: Owner): void {
    for (const member of this.bank.members.all.filter((one) => ownerOf(one) === owner)) {
      const newMessages = (this.newMessages.get(member) ?? 0) + 1;
      this.newMessages.set(member, newMessages);
      this.bank.push.send(member, 'newMessage', { newMessages });
    }
  }
}
