/** Whether the user may change or remove an address, a phone or other contact information. */
export interface EditRights {
  readonly canEdit?: boolean;
  readonly canRemove?: boolean;

  // Sent by servers before 4.13
  readonly edit?: boolean;
  readonly remove?: boolean;
}
