/*
 * Holds the fixed cast and places of the demonstration town as plain data: members, shops, streets
 * and a point on the map. The imports are types only, so the tables load no drawing code, yet the
 * compiler still checks each haircut and emblem against the drawings that exist. The members are
 * tuples, whose meaning depends on position, while the shops are objects with named fields. Login
 * names are in small unaccented letters and don't repeat across the two lists, so both can be used
 * as keys in one set of users.
 */
import type { Emblem, Haircut } from './pictures';

/** Login name, name, haircut, and what the member offers to the neighbours. */
export const NEIGHBOURS: readonly (readonly [string, string, Haircut, string])[] = [
  ['demo', 'Dana Demmer', 'long', 'Piano lessons and a hand in the garden.'],
  ['ben', 'Ben Okafor', 'short', 'I mend fences, shelves and wobbly chairs.'],
  ['anna', 'Anna Lindqvist', 'bun', 'Swedish conversation over coffee.'],
  ['amir', 'Amir Haddad', 'short', 'Help with computers and phones.'],
  ['carla', 'Carla Moreno', 'curls', 'I cook for up to twenty guests.'],
  ['chen', 'Chen Wei', 'short', 'Mathematics for school and university.'],
  ['david', 'David Rosen', 'curls', 'A van and two strong arms for your move.'],
  ['elif', 'Elif Yılmaz', 'long', 'Alterations and repairs of clothes.'],
  ['emma', 'Emma de Vries', 'bob', 'Dog walking along the river.'],
  ['felix', 'Felix Brandt', 'short', 'Honey from the hives behind the mill.'],
  ['grace', 'Grace Mensah', 'curls', 'Baby-sitting on weekday evenings.'],
  ['hannah', 'Hannah Novak', 'bun', 'Yoga in the park, Saturdays at nine.'],
  ['hugo', 'Hugo Lefèvre', 'short', 'Portraits and wedding photographs.'],
  ['ines', 'Inês Carvalho', 'long', 'Translations from and into Portuguese.'],
  ['ivan', 'Ivan Petrov', 'short', 'Lamps, sockets and doorbells.'],
  ['jonas', 'Jonas Keller', 'curls', 'Guitar for beginners.'],
  ['julia', 'Julia Kowalska', 'bob', 'Tax returns without tears.'],
  ['kenji', 'Kenji Sato', 'short', 'I sharpen knives and garden tools.'],
  ['leila', 'Leila Farahani', 'long', 'Pottery, made to order.'],
  ['lucas', 'Lucas Almeida', 'curls', 'Football training for children.'],
  ['maya', 'Maya Patel', 'bun', 'Posters, logos and invitations.'],
  ['marco', 'Marco Bellini', 'short', 'Painting, inside and outside.'],
  ['nora', "Nora O'Brien", 'bob', 'Reading aloud and company for the elderly.'],
  ['omar', 'Omar Diallo', 'short', 'Lifts to the station and the doctor.'],
  ['paula', 'Paula Jiménez', 'long', 'Jams and pickles from my allotment.'],
  ['ruth', 'Ruth Abrams', 'bun', 'Knitted socks in every size.'],
  ['sam', 'Sam Whitfield', 'curls', 'Hedges cut, lawns mown.'],
  ['sofia', 'Sofia Papadaki', 'bob', 'Swimming lessons in summer.'],
  ['tomas', 'Tomáš Dvořák', 'short', 'Firewood, delivered and stacked.'],
  ['zoe', 'Zoë Martin', 'long', 'Cakes for birthdays and weddings.'],
];

/**
 * One row of the table below. Every field is required, so a new one must be filled in for all
 * shops before the code compiles.
 */
export interface Shop {
  /**
   * Must differ from the other shops' names and also from the login names in `NEIGHBOURS`.
   */
  readonly username: string;
  /**
   * Text for display, which may hold accents and signs: "Spoke & Wheel" needs its ampersand
   * escaped wherever the name goes into HTML or SVG.
   */
  readonly name: string;
  /**
   * A key of the drawings, not a picture. Renaming a drawing breaks the rows that use it at
   * compile time.
   */
  readonly emblem: Emblem;
  /**
   * A short line that ends with a full stop, the counterpart of the fourth value of a neighbour.
   */
  readonly about: string;
  /** What customers buy at the shop. `prices` are the lowest and the highest amount that they pay. */
  readonly goods: readonly string[];
  /**
   * The lowest amount comes first; the type can't check this order. The range holds for the shop
   * as a whole and isn't paired with `goods`: the bakery has five goods and the one range from 2
   * to 12.
   */
  readonly prices: readonly [number, number];
}

// biome-ignore format: a table
export const SHOPS: readonly Shop[] = [
  { username: 'shop', name: 'Corner Bakery', emblem: 'bread', about: 'Sourdough and pastries, fresh from six in the morning.', goods: ['Bread and rolls', 'Croissants', 'Sandwiches', 'Apple pie', 'Sourdough loaf'], prices: [2, 12] },
  { username: 'cafe', name: 'Café Heron', emblem: 'cup', about: 'Coffee and lunch on the quay.', goods: ['Coffee', 'Lunch', 'Coffee and cake', 'Breakfast'], prices: [3, 18] },
  { username: 'grocer', name: 'Green Basket', emblem: 'basket', about: 'Groceries from the farms around us.', goods: ['Groceries', 'Weekly shopping', 'Fruit and cheese'], prices: [9, 48] },
  { username: 'farm', name: 'Willow Farm', emblem: 'leaf', about: 'Vegetables, eggs and milk.', goods: ['Vegetable box', 'Eggs and milk'], prices: [6, 24] },
  { username: 'books', name: 'Bridge Books', emblem: 'book', about: 'New and second-hand books.', goods: ['Paperback', 'Birthday present', 'Notebook'], prices: [5, 28] },
  { username: 'bikes', name: 'Spoke & Wheel', emblem: 'bicycle', about: 'Bicycles sold, lent and mended.', goods: ['New inner tube', 'Brakes adjusted', 'Bicycle light'], prices: [8, 45] },
  { username: 'flowers', name: 'Tulip Corner', emblem: 'flower', about: 'Bouquets and plants for the balcony.', goods: ['Bouquet', 'Herbs for the balcony'], prices: [6, 30] },
  { username: 'salon', name: 'Salon Marie', emblem: 'scissors', about: 'Haircuts, with or without an appointment.', goods: ['Haircut'], prices: [22, 38] },
];

/**
 * Names without house numbers, so a full address needs a number from elsewhere. Importers share
 * this one array and should copy it before they sort or shorten it.
 */
export const STREETS = [
  'Mill Lane',
  'Quay Street',
  'Willow Road',
  'Market Square',
  'Bridge Street',
  'Orchard Way',
  'Ferry Road',
  'Chapel Hill',
  'Heron Walk',
  'Station Road',
];

/** The middle of Riverside. */
export const TOWN_CENTRE = { latitude: 52.2535, longitude: 6.1602 };
