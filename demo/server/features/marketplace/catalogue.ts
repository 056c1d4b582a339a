/*
 * Holds the contents of the marketplace as constant tables, without any logic. The tables refer to
 * each other by plain text that the compiler does not check: an offer names its category by key, a
 * question names its advertisement by title, and a list of deliveries is found by username and
 * currency. Renaming one side therefore means renaming the other. In the categories each parent
 * stands above its children, so a reader going down the table has already met it. Prices and
 * quantities are strings, which keeps decimals such as 0.55 exact.
 */
import type { DeliveryMethodTypeEnum } from '@/rest/model/enums';
import type { Goods } from './drawGoods';

/** Key, name, picture, and the key of the parent category. */
export const CATEGORIES: readonly (readonly [string, string, Goods, string?])[] = [
  ['food', 'Food and drink', 'crate'],
  ['bakery', 'Bread and cakes', 'loaf', 'food'],
  ['produce', 'From the farm', 'cheese', 'food'],
  ['pantry', 'Pantry', 'jar', 'food'],
  ['home', 'Home and garden', 'chair'],
  ['furniture', 'Furniture', 'lamp', 'home'],
  ['garden', 'Garden', 'plant', 'home'],
  ['services', 'Services', 'toolbox'],
  ['lessons', 'Lessons', 'books', 'services'],
  ['music', 'Music', 'guitar', 'lessons'],
  ['school', 'School and languages', 'books', 'lessons'],
  ['repairs', 'Repairs', 'toolbox', 'services'],
  ['help', 'A helping hand', 'van', 'services'],
  ['sport', 'Bicycles and sport', 'bicycle'],
  ['books', 'Books', 'books'],
  ['clothes', 'Clothes', 'sweater'],
];

/** A price is in euros, or with "h" in hours. A promotional price follows after a ">". */
export type Offer = readonly [
  owner: string,
  name: string,
  category: string,
  goods: Goods | null,
  price: string,
  description: string,
];

// biome-ignore format: a table
export const OFFERS: readonly Offer[] = [
  ['ben', 'Oak kitchen chair', 'furniture', 'chair', '35.00>28.00', '<p>Solid oak, <b>newly glued and oiled</b>.</p><ul><li>Seat 46 cm high</li><li>Red wool cushion included</li></ul><p>Come and try it any evening.</p>'],
  ['demo', 'Piano lessons', 'music', 'piano', '1.00h', 'For <b>beginners of every age</b>, at my piano or yours.'],
  ['felix', 'Honey from the mill', 'pantry', 'jar', '6.50', "This summer's lime blossom, in jars of 450 g."],
  ['david', 'Van and driver for your move', 'help', 'van', '3.00h', 'Half a day, with blankets and straps.'],
  ['emma', 'Dog walking', 'help', 'dog', '1.00h', 'Along the river, on weekdays at noon.'],
  ['jonas', 'Guitar for beginners', 'music', 'guitar', '1.00h', 'Your first three songs within a month.'],
  ['omar', 'City bicycle, three gears', 'sport', 'bicycle', '95.00', 'New tyres, and lights that work.'],
  ['amir', 'Help with your computer', 'repairs', 'laptop', '1.50h', 'Slow, full or stubborn: I have a look at it.'],
  ['ruth', 'Hand-knitted sweater', 'clothes', 'sweater', '60.00>48.00', 'Pure wool, size M.'],
  ['zoe', 'Birthday cakes to order', 'bakery', 'cake', '24.00', 'For twelve guests. Tell me <i>three days</i> ahead.'],
  ['ivan', 'Reading lamp', 'furniture', 'lamp', '18.00', 'From the sixties, with a new cable.'],
  ['hugo', 'Portrait photographs', 'help', 'camera', '2.00h', 'An hour outdoors, and ten pictures to keep.'],
  ['tomas', 'Dry firewood', 'garden', 'logs', '70.00', 'One cubic metre of beech, delivered and stacked.'],
  ['lucas', 'Football for children', 'sport', 'ball', '0.50h', 'Wednesdays at four, behind the school.'],
  ['ben', 'Fences and shelves mended', 'repairs', 'toolbox', '1.00h', 'I bring my own tools.'],
  ['chen', 'Mathematics without fear', 'school', 'books', '1.00h', 'From fractions to final exams.'],
  ['leila', 'Stoneware cups', 'furniture', 'cup', '12.00', 'Thrown by hand; no two are alike.'],
  ['paula', 'Apricot jam', 'pantry', 'jar', '3.50', 'From my allotment, with little sugar.'],
  ['sam', 'Hedges cut', 'garden', 'plant', '2.00h', 'I take the cuttings with me.'],
  ['anna', 'Swedish over coffee', 'school', 'cup', '1.00h', 'Conversation at your pace, cinnamon buns included.'],
  ['elif', 'Clothes altered', 'clothes', 'sweater', '0.50h', 'Hems, zips and buttons within a week.'],
  ['demo', 'Tomato seedlings', 'garden', 'plant', '1.50', 'Five old varieties, ready to be planted out.'],
  ['nora', 'A box of crime novels', 'books', 'books', '', 'Free for whoever carries it away.'],
  ['kenji', 'Knives sharpened', 'repairs', null, '4.00', 'On the stone, while you wait.'],
  ['shop', 'Baking class', 'bakery', 'loaf', '3.00h', 'A Sunday morning at our oven. You take your loaf home.'],
  ['demo', 'Folk guitar', 'music', 'guitar', '80.00', 'With a bag and spare strings.'],
  ['demo', 'Two garden chairs', 'furniture', 'chair', '20.00', 'They fold flat.'],
  ['carla', 'Dinner for twenty', 'help', 'crate', '5.00h', 'Three courses, cooked in your kitchen.'],
];

// biome-ignore format: one offer
export const TRAP: Offer = ['markup', '<b>Bargain</b> <img src=x onerror=alert(1)>', 'books', null, '1.00', '<b onclick="alert(1)">Look</b> <h1>here</h1><img src="data:," onerror="alert(1)"><script>alert(1)</script> <a href="javascript:alert(1)">and here</a><style>body{display:none}</style>'];

/**
 * The seventh element of a product, after the six of an `Offer`. It is required even when there is
 * nothing to say, hence the `{}` of the coffee. A stock of '0' is not the same as none: the basil
 * is sold out, while the coffee never runs out.
 */
export interface Supply {
  /** Without a stock, the product never runs out. */
  readonly stock?: string;
  /**
   * Counted in the unit that the price is for. The rolls start at '4', which is 2.20 at 0.55 each,
   * and the cheese, priced per kilo, at '0.25', a quarter of a kilo.
   */
  readonly min?: string;
  /**
   * Independent of the stock: the loaf has 12 in stock but a maximum of 5, the touring bicycle 2
   * and 1.
   */
  readonly max?: string;
  /**
   * Set for the cheese alone, whose stock of 7.50 and minimum of 0.25 are not whole numbers. The
   * other quantities in the table are whole, so a product with a fractional one needs this flag
   * too.
   */
  readonly allowsDecimal?: boolean;
}

// biome-ignore format: a table
export const PRODUCTS: readonly (readonly [...Offer, Supply])[] = [
  ['shop', 'Sourdough loaf', 'bakery', 'loaf', '4.20', 'Rye and wheat, risen for <b>24 hours</b>.', { stock: '12', max: '5' }],
  ['farm', 'Vegetable box', 'produce', 'crate', '18.50', 'What the week brings, for two people.', { stock: '20' }],
  ['books', 'Walks around Riverside', 'books', 'books', '14.95', 'Twenty walks, with maps.', { stock: '8' }],
  ['flowers', 'Bunch of tulips', 'garden', 'tulips', '9.00>7.50', 'Fifteen stems in mixed colours.', { stock: '30' }],
  ['shop', 'Raspberry cake', 'bakery', 'cake', '16.00>13.50', 'Eight slices, baked in the morning.', { stock: '3' }],
  ['farm', 'Farmhouse cheese, per kilo', 'produce', 'cheese', '21.90', 'Six months old, cut as you like.', { stock: '7.50', min: '0.25', allowsDecimal: true }],
  ['bikes', 'Touring bicycle', 'sport', 'bicycle', '420.00', 'Steel frame, eight gears, a year of service.', { stock: '2', max: '1' }],
  ['cafe', 'House blend coffee', 'pantry', 'cup', '8.40', '250 g of beans, roasted on the quay.', {}],
  ['shop', 'Breakfast rolls', 'bakery', 'loaf', '0.55', 'Crisp, with poppy seeds or without.', { min: '4' }],
  ['farm', 'Surplus vegetables', 'produce', 'crate', '1.00h', 'Crooked but good: a crate for an hour.', { stock: '10' }],
  ['farm', 'Kindling', 'garden', 'logs', '0.50h', 'A sack of dry willow.', { stock: '25' }],
  ['bikes', 'Repair kit', 'sport', 'toolbox', '12.50', 'Patches, levers and a small pump.', { stock: '15' }],
  ['flowers', 'Basil in a pot', 'garden', 'plant', '3.25', 'For a sunny window.', { stock: '0' }],
  ['books', 'The town cookbook', 'books', 'books', '22.00', 'Ninety recipes from our neighbours.', { stock: '5' }],
];

/**
 * One way of delivery, written once and shared by several sellers. Changing a constant of this
 * type changes it for each list in `DELIVERIES` that names it. A seller may also have no list at
 * all, as with 'cafe', so a lookup there can find nothing.
 */
export interface DeliveryTerms {
  /**
   * Not unique, even for one seller: the farm has a 'Bicycle courier' for euros and another for
   * hours.
   */
  readonly name: string;
  readonly description: string;
  /**
   * Of the four constants below, only `PICK_UP` is a 'pickup'; the others bring the products to
   * the buyer.
   */
  readonly type: DeliveryMethodTypeEnum;
  /** Without a charge, the price is agreed for each order. */
  readonly charge?: string;
  /**
   * May be missing while `maxDays` is given, as in `PICK_UP`, so the two can't be read as a pair.
   */
  readonly minDays?: number;
  /**
   * Where both are given it is the larger: 1 to 2 days for the courier, 2 to 5 by post.
   */
  readonly maxDays?: number;
}

/**
 * The charge of '0.00' must be written out, because leaving it out would mean a price agreed for
 * each order. Being zero, it fits products sold in euros and in hours alike.
 */
const PICK_UP: DeliveryTerms = {
  name: 'Pick up at the shop',
  description: 'Ready within opening hours.',
  type: 'pickup',
  charge: '0.00',
  maxDays: 1,
};
/**
 * The charge carries no currency; that follows from the key of the list. In 'shop eur' it is 2.50
 * euros, but in 'farm hours' it would be two and a half hours, so that list spreads these terms
 * into a new object with '0.25' and leaves this one as it is.
 */
const COURIER: DeliveryTerms = {
  name: 'Bicycle courier',
  description: 'Anywhere in Riverside.',
  type: 'deliver',
  charge: '2.50',
  minDays: 1,
  maxDays: 2,
};
/**
 * The only method of the bookshop, so its buyers have no free choice: a book of 14.95 comes to
 * 19.90 with postage.
 */
const POST: DeliveryTerms = {
  name: 'By post',
  description: 'As a parcel, with tracking.',
  type: 'deliver',
  charge: '4.95',
  minDays: 2,
  maxDays: 5,
};
/**
 * Has no `charge` because the price is agreed for each order; adding '0.00' would make it free
 * instead. It promises no number of days either.
 */
const VAN: DeliveryTerms = {
  name: 'Delivery by van',
  description: 'The price depends on the distance.',
  type: 'deliver',
};

/** The delivery methods, by the seller's username and the currency of the products. */
export const DELIVERIES: Readonly<Record<string, readonly DeliveryTerms[]>> = {
  'shop eur': [COURIER, PICK_UP],
  'farm eur': [COURIER, VAN, PICK_UP],
  'farm hours': [{ ...COURIER, charge: '0.25' }, PICK_UP],
  'books eur': [POST],
  'flowers eur': [COURIER, PICK_UP],
  'bikes eur': [VAN, PICK_UP],
};

/** The advertisement, the member who asks, the question, and the answer. */
// biome-ignore format: a table
export const QUESTIONS: readonly (readonly [string, string, string, string?])[] = [
  ['Oak kitchen chair', 'carla', 'Is there a second one?', 'Not yet, but I am working on its twin.'],
  ['Piano lessons', 'grace', 'Is six too young to begin?', 'Not at all. We start with half an hour.'],
  ['Piano lessons', 'amir', 'Do you also teach on Saturdays?'],
  ['Tomato seedlings', 'sam', 'Would they do well on a balcony?'],
  ['Sourdough loaf', 'nora', 'Can you slice it for me?'],
  ['Baking class', 'hugo', 'May I bring my daughter?'],
];
