/** Selects what the user types into or chooses from. Titles and buttons get the focus, too, for screen readers. */
export const FIELDS = 'input, select, textarea, [contenteditable]';
