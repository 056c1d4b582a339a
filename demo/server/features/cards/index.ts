/*
 * Runs the life of a contactless card. Initializing creates its keys and stores it, with or
 * without a holder; external authentication sets a challenge and remembers the right answer;
 * personalizing checks that answer and assigns the holder; cancelling deletes the card. An
 * unassigned card must therefore be authenticated before it can be personalized. The routes share
 * the Cards state, and those that name a holder go through getHolder.
 */
import { NfcApi, type NfcToken } from '@/rest/api/access/NfcApi';
import { challengeCard, createCardKeys } from '../../../cards';
import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import { isManager, mayActFor } from '../../bank/rights';
import { findByKey } from '../../bank/search';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { failure, found, permit } from '../../http/refusals';
import { DeviceConfirmations } from '../confirmation/deviceConfirmations';
import { Cards, type IssuedCard } from './Cards';
import { grantCardRights, MEMBER_CARD_TYPE, mayPersonalize, typesToInitialize } from './cardRights';

/** Contactless cards: initializing them, giving them to members, and cancelling them. */
export const cards: Feature = (bank, routes) => {
  const state = bank.use(Cards);
  const confirmations = bank.use(DeviceConfirmations);
  // Lets a member be located by the "type:value" key of a card they hold.
  bank.members.locators.push((key) => state.findByKey(key)?.holder);
  grantCardRights(bank);

  const get = ({ type, token }: NfcToken) => found(state.find(type, token), 'Token');
  // An unassigned card is open to any manager, but one with a holder needs a manager who may act
  // for that holder.
  const getManaged = (token: NfcToken, { member }: Context) => {
    permit(isManager(member));
    const card = get(token);
    permit(!card.holder || mayActFor(member, card.holder));
    return card;
  };

  routes.on(NfcApi.getNfcDataForInitialize, (_, { member }) => {
    permit(isManager(member));
    return { initilizeTypes: typesToInitialize(member), personalizeTypes: [MEMBER_CARD_TYPE] };
  });
  routes.on(NfcApi.initializeNfc, ({ nfcInitializeParameter: sent }, context) => {
    const typeId = findByKey(typesToInitialize(context.member), sent.type)?.id;
    permit(typeId !== undefined);
    // A user sent along becomes the holder at once, under the same rule as in personalizing.
    // Otherwise the card waits without one.
    const holder = sent.user ? getHolder(sent, context) : null;
    // Compares the number alone, so the same number can't be used again under another type.
    const known = [...state.all].find(({ value }) => value === sent.token);
    if (known) throw inUse('initializeNfc', known);
    // The card in the store and the reply share these keys, and later challenges are calculated
    // from the stored ones.
    const keys = createCardKeys();
    state.all.add({ typeId, value: sent.token, keys, holder });
    return keys;
  });
  routes.on(NfcApi.cancelNfc, ({ nfcTokenParameter }, context) => {
    state.all.delete(getManaged(nfcTokenParameter, context));
  });

  routes.on(NfcApi.nfcExternalAuth, ({ nfcExternalAuthenticateParameter: sent }, context) => {
    const erases = sent.key === 'piccMaster';
    // The master key needs the rights of getManaged. For other keys it is enough that the card
    // exists.
    const card = erases ? getManaged(sent, context) : get(sent);
    const key = erases ? card.keys.tagKey : card.keys.operationalKey;
    // Takes the right answer out of the reply, so that the caller has to obtain it from the card.
    const { expectedAnswer, ...session } = challengeCard(key, sent.tagChallenge);
    // Replaces the answer to an earlier challenge, which is no longer accepted from here on.
    card.expectedAnswer = expectedAnswer;
    return session;
  });

  routes.on(NfcApi.getNfcToken, ({ tokenType, value }, { member }) => {
    permit(isManager(member));
    const card = state.find(tokenType, value);
    // An unknown card gives null rather than a refusal, unlike in the routes that use get.
    if (!card) return null;
    // The details depend on who asks: the type is left out if the member can't initialize it, as
    // with a broker and a visitor pass, and the holder if the member may not act for them.
    return {
      status: card.holder ? ('active' as const) : ('unassigned' as const),
      type: findByKey(typesToInitialize(member), card.typeId) ?? undefined,
      user: card.holder && mayActFor(member, card.holder) ? userView(card.holder) : undefined,
    };
  });

  // The card's new holder confirms with their credential, not the member who hands out the card.
  routes.on(NfcApi.getNfcDataForPersonalize, ({ tokenType: type, user }, context) => ({
    confirmationPasswordInput: context.confirmationInput(getHolder({ type, user }, context)),
    tokenType: MEMBER_CARD_TYPE,
  }));
  // The checks run before the card changes: the right to give it to this holder, the answer to the
  // challenge, and that nobody holds it yet.
  routes.on(
    NfcApi.personalizeNfc,
    ({ nfcPersonalizeParameter: sent }, context) => {
      const holder = getHolder(sent, context);
      const card = get(sent);
      state.checkAnswer(card, sent.tesmarChallenge);
      if (card.holder) throw inUse('personalizeNfc', card);
      // Confirms for the holder instead of the member who sends the request. If this throws, the
      // card stays unassigned.
      context.confirm(holder);
      // Clearing the answer makes it good for one use, because checkAnswer refuses a card that has
      // none.
      Object.assign(card, { holder, expectedAnswer: undefined });
    },
    { confirmsItself: true },
  );
  // The code goes to the future holder, after the same check as in personalizing.
  routes.on(NfcApi.getOtpForPersonalizeNfc, ({ medium, nfcPersonalizeDataParameter: sent }, context) => {
    bank.credentials.sendCode(getHolder(sent, context), medium);
  });
  // The confirmation belongs to the holder, while the asker is the member who hands out the card.
  routes.on(
    NfcApi.createDeviceConfirmationForPersonalizeNfc,
    ({ nfcPersonalizeDataParameter: sent }, context) =>
      confirmations.create(getHolder(sent, context), {
        operation: 'Take a new card',
        details: { From: context.member.name },
        asker: context.member,
      }),
  );
  routes.on(NfcApi.viewDeviceConfirmationForPersonalizeNfc, ({ id }, { member }) =>
    confirmations.view(id, member),
  );
  routes.on(NfcApi.deleteDeviceConfirmationForPersonalizeNfc, ({ id }, { member }) =>
    confirmations.delete(id, member),
  );
  routes.raw('GET /nfc/personalize/device-confirmations/{id}/qr-code', ({ id }, { member }) =>
    confirmations.qrCode(id, member),
  );
};

/**
 * Resolves the user and applies mayPersonalize in one place, so that the preparing steps refuse
 * the same requests as the final one.
 */
function getHolder({ type, user }: Omit<NfcToken, 'token'>, { bank, member }: Context): Member {
  const holder = bank.members.get(user);
  permit(mayPersonalize(member, holder, type));
  return holder;
}

/**
 * Returns the failure for the caller to throw. The user is undefined if the card is known but has
 * no holder, which can happen when initializing.
 */
function inUse(kind: 'initializeNfc' | 'personalizeNfc', { holder }: IssuedCard) {
  return failure(kind, 'tokenInUse', { token: { user: holder ? userView(holder) : undefined } });
}
