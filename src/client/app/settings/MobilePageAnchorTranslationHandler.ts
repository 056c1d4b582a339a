/*
 * Finds the text of a button in two steps: getKey looks up the message key by usage and page, and
 * translate turns it into text. Both give null for a pair without an entry.
 */
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

export type MobilePageAnchorUsage = 'BACK_TO' | 'GO_TO';

/**
 * The inner records are partial, so a page may lack a key: HOME has one for BACK_TO, but GO_TO
 * with HOME gives null.
 */
const KEYS: Record<MobilePageAnchorUsage, Partial<Record<MobilePageAnchor, PlainKey>>> = {
  BACK_TO: {
    HOME: 'CONFIGURATION.backTo.HOME',
    USER_PROFILE: 'CONFIGURATION.backTo.USER_PROFILE',
    CARD_MANAGEMENT: 'CONFIGURATION.backTo.CARD_MANAGEMENT',
  },
  GO_TO: { USER_PROFILE: 'CONFIGURATION.goTo.USER_PROFILE' },
};

const getKey = (usage: MobilePageAnchorUsage, anchor: MobilePageAnchor) => KEYS[usage][anchor] ?? null;

/** The texts of buttons that open a page. Most pages have none. */
export const MobilePageAnchorTranslationHandler = {
  getKey,
  translate(usage: MobilePageAnchorUsage, anchor: MobilePageAnchor): string | null {
    const key = getKey(usage, anchor);
    return key && message(key);
  },
};
