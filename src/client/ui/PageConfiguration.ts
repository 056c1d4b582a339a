/** How a page takes part in a switch; pages without one do both. Redirects do less. */
export interface PageConfiguration {
  /** It takes the place of the page on screen, and stands in the history. */
  readonly becomesCurrent: boolean;
  readonly showsWidget: boolean;
}
