/*
 * Lets members write references about each other, independent of any payment. The store is filled
 * with initial references while the feature is set up, so the members named there must exist by
 * then. Setting a reference works by the pair of author and receiver and replaces what the author
 * wrote before, while viewing, updating and deleting work by id. The right to change one depends
 * on its author, and the receiver is notified when one is set or updated.
 */
import { ReferencesApi } from '@/rest/api/users/ReferencesApi';
import type { ReferenceDataForSet } from '@/rest/model/messaging/Reference';
import type { Context } from '../../bank/Context';
import { daysAgo, iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { mayEdit } from '../../bank/rights';
import { getByKey } from '../../bank/search';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import {
  dataForSearch,
  type GivenRating,
  ratingsOf,
  readRating,
  scoreOf,
  searchRatings,
  statisticsOf,
  takesPart,
} from './ratings';

/** The initial references: who wrote them, about whom, the level and the comments. The newest comes first. */
const FIRST = [
  ['anna', 'demo', 'veryGood', 'Endlessly patient. My daughter practises without being asked.'],
  ['demo', 'shop', 'veryGood', 'The best sourdough on the river.'],
  ['ben', 'demo', 'veryGood', 'Pays on the spot, and makes good coffee.'],
  ['hugo', 'ben', 'good', 'The shelf is straight and still up.'],
  ['paula', 'demo', 'good', 'Knows a weed from a seedling.'],
  ['demo', 'kenji', 'good', 'Sharp shears within two days.'],
  ['carla', 'shop', 'good', 'Large orders are never a problem.'],
  ['marco', 'demo', 'neutral', 'Good lessons, but hard to get a date.'],
  ['shop', 'ben', 'veryGood', 'Mended our door before opening time.'],
  ['ruth', 'demo', 'veryGood', 'At seventy I play my first minuet.'],
  ['shop', 'broker', 'good', 'Always there when we have a question.'],
] as const;

/**
 * Obtained through `bank.use`, so the references belong to one bank.
 */
export class References {
  readonly all = new Set<GivenRating>();
}

export const userReferences: Feature = (bank, routes) => {
  const { members, views } = bank;
  const { all } = bank.use(References);
  FIRST.forEach(([from, to, level, comments], index) => {
    // The dates are nine days apart, from 2 days ago for the first to 2 + 10 * 9 = 92 days ago for
    // the last. This keeps the list's order of newest first.
    const date = daysAgo(2 + index * 9, 10 + index, index * 5);
    all.add({ id: bank.nextId(), from: members.get(from), to: members.get(to), level, comments, date });
  });

  const get = (key: string) => getByKey(all, key, 'Reference');
  // There is at most one reference for each author and receiver. The opposite direction is a
  // separate one: Ben's about Demo says nothing of Demo's about Ben. Nobody can write about
  // themselves, and both must take part.
  const between = (from: Member, to: Member) => {
    permit(from !== to && takesPart(from) && takesPart(to));
    return [...all].find((one) => one.from === from && one.to === to);
  };
  // Editing rights are asked for the author, so the receiver can't change what was written about
  // them. `editable` is called for its refusal, and its result isn't needed.
  const getEditable = (id: string, { editable }: Context) => {
    const reference = get(id);
    editable(reference.from.id);
    return reference;
  };
  // Without a former reference the date, level and comments are undefined, and the form starts
  // empty.
  const dataForSet = (from: Member, to: Member, former?: GivenRating): ReferenceDataForSet => ({
    from: userView(from),
    to: userView(to),
    date: former && iso(former.date),
    reference: { level: former?.level, comments: former?.comments },
  });
  // The message names the author, even if somebody else who may edit the reference made the
  // change.
  const tell = ({ id, from, to, comments }: GivenRating, isNew: boolean) =>
    bank.notifications.send(to, {
      type: isNew ? 'referenceCreated' : 'referenceChanged',
      subject: isNew ? 'New reference' : 'Reference changed',
      message: `${from.name}: ${comments}`,
      entityType: 'reference',
      entityId: id,
      relatedUser: from,
    });

  views.permissions.add((member) => ({
    references: { give: takesPart(member), receive: takesPart(member) },
  }));
  // Gives false for users who don't take part, so administrators have no references on their
  // profile.
  views.profile.add(
    (user) =>
      takesPart(user) && {
        permissions: { references: { view: true } },
        references: scoreOf(ratingsOf(all, user)),
      },
  );

  routes.on(ReferencesApi.getUserReferencesDataForSearch, (query, { user }) => {
    permit(takesPart(user(query.user)));
    return dataForSearch(bank);
  });
  routes.on(ReferencesApi.getUserReferenceStatistics, (query, { user }) =>
    statisticsOf(ratingsOf(all, user(query.user), query.direction)),
  );
  routes.on(ReferencesApi.searchUserReferences, (query, { user }) =>
    searchRatings(all, user(query.user), query),
  );
  routes.on(ReferencesApi.viewReference, ({ id }, { member }) => {
    const { from, to, date, level, comments } = get(id);
    return {
      id,
      from: userView(from),
      to: userView(to),
      date: iso(date),
      level,
      comments,
      canEdit: mayEdit(member, from),
    };
  });
  // The author may be somebody whom the asker manages. `between` runs before the data are built,
  // so an impossible pair is refused here and not only when the reference is sent.
  routes.on(ReferencesApi.getReferenceDataForSet, (keys, { managed, user }) => {
    const [from, to] = [managed(keys.from), user(keys.to)];
    return dataForSet(from, to, between(from, to));
  });
  routes.on(ReferencesApi.getReferenceDataForEdit, ({ id }, context) => {
    const reference = getEditable(id, context);
    return dataForSet(reference.from, reference.to, reference);
  });
  routes.on(
    ReferencesApi.setReference,
    ({ referenceSet: { level, comments }, ...keys }, { editable, user }) => {
      // Setting requires the right to edit the author, which is a different check from the
      // `managed` of the form's data.
      const [from, to] = [editable(keys.from), user(keys.to)];
      const former = between(from, to);
      // An existing reference is changed in place and keeps its id, so links to it stay valid. If
      // `readRating` refuses the input, nothing has been assigned yet.
      const reference = Object.assign(former ?? { id: bank.nextId(), from, to }, {
        ...readRating(level, comments),
        date: new Date(),
      });
      // For a former reference this changes nothing, because the set holds the same object
      // already.
      all.add(reference);
      tell(reference, !former);
      return reference.id;
    },
  );
  routes.on(ReferencesApi.updateReference, ({ id, referenceSet: { level, comments } }, context) => {
    // Unlike `setReference`, this keeps the former date, since `readRating` returns only level and
    // comments.
    tell(Object.assign(getEditable(id, context), readRating(level, comments)), false);
  });
  // `getEditable` runs first, so an unknown id or a missing right ends the request before anything
  // is deleted. `void` keeps the boolean out of the response.
  routes.on(ReferencesApi.deleteReference, ({ id }, context) => void all.delete(getEditable(id, context)));
};
