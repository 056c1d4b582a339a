/*
 * Offers search, view and editing of custom records, for members and for the system, whose owner
 * is null. Requests that name an owner and a type go through locate, which refuses a type that the
 * owner cannot have; requests that name a record go through state.get, which checks the asker's
 * right to its owner. Both results have a definition and an owner, so the same helpers at the end
 * build views and read values from either. Types marked as confirmed need a confirmation before a
 * record is created, changed or removed.
 */
import { RecordsApi } from '@/rest/api/customization/RecordsApi';
import type { RecordPermissions } from '@/rest/model/access/Permissions';
import type { RecordValues } from '@/rest/model/operations/CustomRecord';
import type { Context } from '../../bank/Context';
import {
  binaryValuesView,
  passesFilters,
  requireValues,
  type Values,
  valueViews,
} from '../../bank/customFields';
import { inPeriod, iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { hasKeywords } from '../../bank/search';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { expectVersion, permit } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { type KeptRecord, Records } from './Records';
import type { TypeDefinition } from './recordTypes';

const hasRecords = ({ role }: Member) => role === 'member';

export const records: Feature = (bank, routes) => {
  const state = bank.use(Records);
  // System types go with a null owner and the others with members whose role is 'member'. Any
  // other owner, such as an administrator, gets an empty list, and locate then refuses every type.
  const typesOf = (owner: Member | null) =>
    state.types.filter(({ isOfSystem }) => (owner ? !isOfSystem && hasRecords(owner) : isOfSystem));
  const permissionsOf = (owner: Member | null): RecordPermissions[] =>
    typesOf(owner).map((definition) => ({
      type: definition.type,
      singleRecordId: definition.type.layout === 'single' ? state.of(owner, definition)[0]?.id : undefined,
    }));
  const locate = (path: { owner: string; type: string }, context: Context) => {
    const owner = context.ownerOrSystem(path.owner);
    const definition = state.type(path.type);
    // Stops a system type asked for with a member, or a member's type asked for with the system.
    // The comparison is by object, which holds because state.type returns entries of the same
    // list.
    permit(typesOf(owner).includes(definition));
    return { owner, definition };
  };

  // The system's types are listed only for members who may act for the system; others get an empty
  // list.
  bank.views.permissions.add((member) => ({
    records: { user: permissionsOf(member), system: mayActFor(member, null) ? permissionsOf(null) : [] },
  }));
  bank.views.profile.add((user, { member }) => {
    const counts = typesOf(user).map((one) => [one.type.internalName, { count: state.of(user, one).length }]);
    // Adds nothing on one's own profile or for a viewer without rights over this member, as the
    // chain then ends in false.
    return (
      user !== member &&
      mayActFor(member, user) && {
        permissions: { records: permissionsOf(user) },
        records: Object.fromEntries(counts),
      }
    );
  });

  routes.on(RecordsApi.getRecordDataForOwnerSearch, (path, context) => {
    const { type, fields, fieldsInList, fieldsInSearch } = locate(path, context).definition;
    // The same right under two names: create before 4.17, canCreate from then on.
    const right = bank.isOlderThan('4.17') ? { create: true } : { canCreate: true };
    return { type, query: {}, customFields: fields, fieldsInList, fieldsInSearch, ...right };
  });
  routes.on(RecordsApi.searchOwnerRecords, (query, context) => {
    const { owner, definition } = locate(query, context);
    // Null means that no creator was asked for, and the last test of the filter then lets every
    // record pass.
    const creator = query.createdBy ? context.user(query.createdBy) : null;
    const isInPeriod = inPeriod(query.creationPeriod);
    const matches = ({ values, created }: KeptRecord) =>
      hasKeywords(query.keywords, ...Object.values(values)) &&
      passesFilters(definition.fields, values, query.customFields) &&
      isInPeriod(created.date) &&
      (!creator || created.by === creator);
    // Filtering keeps the order of the list, so the records added last come first on the first
    // page.
    return paged(state.of(owner, definition).filter(matches), query, (record) => ({
      ...auditView(record),
      customValues: record.values,
    }));
  });
  routes.on(RecordsApi.viewRecord, ({ id }, context) => {
    const record = state.get(id, context.member);
    return {
      ...auditView(record),
      ...basicsView(record, context),
      ...bank.views.operations.of({ scope: 'record', id }, context, {}),
      display: record.values.subject,
      customValues: valueViews(bank, record.definition.fields, record.values),
      canEdit: true,
      canRemove: true,
    };
  });
  routes.on(RecordsApi.getRecordDataForNew, (path, context) => {
    const place = locate(path, context);
    return {
      ...basicsView(place, context),
      fields: editableFields(place, context),
      record: { customValues: {} },
    };
  });
  routes.on(RecordsApi.getRecordDataForEdit, ({ id }, context) => {
    const record = state.get(id, context.member);
    // The form gets all fields with their values, and apart from them the names of those that this
    // asker may change. Fields without an internal name drop out of that second list, because
    // flatMap flattens the empty array away.
    const { definition, values, version } = record;
    return {
      ...basicsView(record, context),
      fields: definition.fields,
      editableFields: editableFields(record, context).flatMap(({ internalName }) => internalName ?? []),
      record: { customValues: values, version },
      binaryValues: binaryValuesView(bank, definition.fields, values),
      canEdit: true,
      canRemove: true,
    };
  });

  // Shared by the three writing routes, whose own code calls context.confirm, and only for types
  // that are marked as confirmed.
  const confirmsItself = { confirmsItself: true };
  routes.on(
    RecordsApi.createRecord,
    (request, context) => {
      const place = locate(request, context);
      const { definition, owner } = place;
      const values = readValues(place, request.recordNew, context);
      // A type with the layout 'single' allows one record per owner. The count and the adding run
      // without a pause between them, so two requests cannot both find the list empty.
      if (definition.type.layout === 'single' && state.of(owner, definition).length > 0) {
        throw invalid(null, `There is only one ${definition.type.name}.`);
      }
      return state.add(definition, owner, values, { date: new Date(), by: context.member }).id;
    },
    confirmsItself,
  );
  routes.on(
    RecordsApi.updateRecord,
    ({ id, recordEdit }, context) => {
      const record = state.get(id, context.member);
      // Two people may open version 0. The first to save makes it 1, and the second, who still
      // sends 0, is refused instead of overwriting that work. Nothing has been changed at this
      // point.
      expectVersion(recordEdit.version, record.version);
      // The former values go along because the sent ones are read only for the fields that this
      // asker may edit.
      record.values = readValues(record, recordEdit, context, record.values);
      record.changed = { date: new Date(), by: context.member };
      record.version += 1;
    },
    confirmsItself,
  );
  routes.on(
    RecordsApi.deleteRecord,
    ({ id }, context) => {
      const record = state.get(id, context.member);
      // Confirmation comes before the removal, so a refused one leaves the list untouched.
      if (record.definition.isConfirmed) context.confirm();
      state.all = state.all.filter((other) => other !== record);
    },
    confirmsItself,
  );
};

/**
 * The part of a record that the helpers need. A KeptRecord fits it as well, which lets them serve
 * new and existing records alike.
 */
interface Place {
  readonly definition: TypeDefinition;
  readonly owner: Member | null;
}

function editableFields({ definition: { fields, managedFields = [] }, owner }: Place, { member }: Context) {
  // Managed fields are closed to the owner alone; somebody who manages the owner can fill them in.
  // A record of the system has no owner to match, so all its fields are open to whoever got this
  // far.
  return fields.filter(({ internalName = '' }) => member !== owner || !managedFields.includes(internalName));
}

function readValues(place: Place, sent: RecordValues, context: Context, former: Values = {}): Values {
  // Comes first, so that no value is read for a confirmed type before the confirmation has
  // succeeded.
  if (place.definition.isConfirmed) context.confirm();
  return requireValues(context.bank, editableFields(place, context), sent.customValues, former);
}

function basicsView({ definition, owner }: Place, { confirmationInput }: Context) {
  return {
    type: definition.type,
    user: owner ? userView(owner) : undefined,
    confirmationPasswordInput: definition.isConfirmed ? confirmationInput() : undefined,
  };
}

/**
 * For a record that was never edited, both properties of the last change are undefined.
 */
function auditView({ id, created, changed }: KeptRecord) {
  return {
    id,
    creationDate: iso(created.date),
    createdBy: userView(created.by),
    lastModificationDate: changed && iso(changed.date),
    lastModifiedBy: changed && userView(changed.by),
  };
}
