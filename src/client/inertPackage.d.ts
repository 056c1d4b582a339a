/** Has no types of its own: it adds `inert` to all elements. */
declare module 'wicg-inert';
