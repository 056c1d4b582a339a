import type { Member } from '../../bank/Members';

/** Also true of who works in one. */
export function isShop({ group }: Member): boolean {
  return group.internalName === 'shops';
}
