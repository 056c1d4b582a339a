import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { Entity } from '@/rest/model/common/Entity';
import { optionResolver } from './OptionResolver';

/** The options of a field that chooses among the server's entities by their names. */
export function entityChoice<O extends Entity>(label: string, options: readonly O[] = []) {
  const resolver = optionResolver<O>((entity) => formatter().formatName(entity));
  return { label, options, resolver, comparator: EntityHelper.areEquals };
}
