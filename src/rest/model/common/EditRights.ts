/** Whether an address, a phone or other contact information that is shown for editing may change. */
export interface EditRights {
  readonly canEdit?: boolean;
  readonly canRemove?: boolean;

  // Before 4.13
  readonly edit?: boolean;
  readonly remove?: boolean;
}
