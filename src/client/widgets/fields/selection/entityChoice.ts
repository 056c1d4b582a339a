import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { Entity } from '@/rest/model/common/Entity';
import { optionResolver } from './OptionResolver';

export function nameResolver<O extends Entity>() {
  return optionResolver<O>((entity) => formatter().formatName(entity));
}

/** The options for a field in which the user selects entities of the server by their names. */
export function entityChoice<O extends Entity>(label: string, options: readonly O[] = []) {
  return { label, options, resolver: nameResolver<O>(), comparator: EntityHelper.areEquals };
}
