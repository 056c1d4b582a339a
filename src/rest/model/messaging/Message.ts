import type { Entity } from '@/rest/model/common/Entity';
import type {
  MessageBoxEnum,
  MessageDestinationEnum,
  MessageKind,
  MessageOwnerEnum,
} from '@/rest/model/enums';
import type { Group } from '@/rest/model/users/Group';
import type { User } from '@/rest/model/users/User';

/** A message as a search returns it. */
export interface MessageResult {
  readonly id?: string;
  readonly date?: string;
  readonly subject?: string;
  readonly read?: boolean;
  readonly replied?: boolean;
  readonly fromOwnerKind?: MessageOwnerEnum;
  readonly fromOwner?: User;
  readonly destination?: MessageDestinationEnum;
  readonly toUsers?: readonly User[];
  readonly toGroups?: readonly Group[];
}

export interface Message extends MessageResult {
  readonly kind?: MessageKind;
  readonly category?: Entity;
  /** The operator or broker who wrote the message in the name of its owner. */
  readonly sentBy?: User;
  /** HTML that a member wrote. */
  readonly body?: string;
  /** The other messages of the conversation, the newest first. */
  readonly replies?: readonly MessageResult[];
  /** How many of the `replies` are newer than this message; -1 if there is no conversation. */
  readonly replyPosition?: number;
  readonly canReply?: boolean;
  readonly canMarkUnread?: boolean;
  readonly canRestore?: boolean;
  readonly canMoveToTrash?: boolean;
  readonly canRemove?: boolean;
}

export interface MessageQuery {
  messageBox?: MessageBoxEnum;
  destination?: MessageDestinationEnum;
  keywords?: string;
  user?: string | null;
}

export interface MessagesDataForSearch {
  readonly query?: MessageQuery;
  readonly canSend?: boolean;
}

export interface MessageDataForSend {
  readonly destinations?: readonly MessageDestinationEnum[];
  readonly categories?: readonly Entity[];
  readonly groups?: readonly Group[];
}

export interface MessageDataForReply {
  readonly reply?: { readonly subject?: string };
  readonly repliedMessage?: { readonly date?: string; readonly from?: User; readonly body?: string };
}
