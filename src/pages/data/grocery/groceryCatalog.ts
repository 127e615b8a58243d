import { maxBy } from 'es-toolkit';
import type { I18nFormats } from '../../../i18n/useI18n';

/** The category of items that the catalogue doesn't know. */
const OTHER_CATEGORY_ID = 99;

/** The item names of each category. */
const NAMES = {
  0: 'Apples, Avocados, Bananas, Broccoli, Carrots, Cucumbers, Garlic, Grapes, Leeks, Lemons, Lettuce, Mushrooms, Onions, Oranges, Peppers, Potatoes, Spinach, Strawberries, Tomatoes',
  1: 'Butter, Cheese, Cottage cheese, Cream, Eggs, Feta, Milk, Mozzarella, Sour cream, Yogurt',
  2: 'Bagels, Baguette, Bread, Croissants, Muffins, Pita bread, Rolls, Tortillas',
  3: 'Frozen berries, Frozen peas, Frozen pizza, Fish fingers, Ice cream, Ice cubes',
  4: 'Beer, Coffee, Coffee beans, Cola, Juice, Lemonade, Orange juice, Sparkling water, Tea, Water, Wine',
  5: 'Ham, Hummus, Olives, Pickles, Salami, Smoked turkey, Tofu',
  6: 'Biscuits, Chewing gum, Chocolate, Cookies, Crackers, Crisps, Nuts, Popcorn, Sweets',
  7: 'Baking powder, Beans, Cereal, Chickpeas, Flour, Honey, Jam, Ketchup, Lentils, Mayonnaise, Mustard, Oats, Olive oil, Pasta, Peanut butter, Pepper, Rice, Salt, Soup, Soy sauce, Sugar, Tomato sauce, Vinegar',
  8: 'Bacon, Beef, Chicken, Chicken breasts, Lamb, Minced beef, Pork, Sausages, Steak, Turkey',
  9: 'Cod, Mussels, Prawns, Salmon, Shrimp, Trout, Tuna',
  10: 'Conditioner, Deodorant, Hand cream, Razors, Shampoo, Shower gel, Soap, Toothbrush, Toothpaste',
  11: 'Cough drops, Painkillers, Plasters, Protein powder, Sunscreen, Vitamins',
  12: 'Batteries, Bin bags, Bleach, Dish soap, Dishwasher tablets, Kitchen roll, Laundry detergent, Light bulbs, Sponges, Toilet paper',
  13: 'Aluminium foil, Baking paper, Cling film, Coffee filters, Food containers, Glasses, Plates',
  14: 'Balloons, Birthday candles, Glue, Paper cups, Paper plates, Wrapping paper',
  15: 'Baby food, Baby formula, Baby wipes, Dummies, Nappies',
  16: 'Crayons, Erasers, Notebooks, Pencils, Ruler',
  17: 'Compost, Flowers, Nails, Paint, Plant pots, Screws, Seeds',
  18: 'Charger, Envelopes, Headphones, Pens, Printer ink, Printer paper, Sticky tape',
  19: 'Bird seed, Cat food, Cat litter, Dog food, Dog treats',
  20: 'Bicycle tube, Football, Tennis balls, Water bottle, Yoga mat',
  21: 'Board game, Building blocks, Doll, Jigsaw puzzle, Teddy bear',
  22: 'Gloves, Pyjamas, Socks, Tights, T-shirts, Underwear',
  23: 'Organic eggs, Organic milk, Organic vegetables, Quinoa',
  [OTHER_CATEGORY_ID]: '',
} as const;

export type GroceryCategoryId = keyof typeof NAMES;

export interface GroceryCatalogItem {
  readonly name: string;
  readonly categoryId: GroceryCategoryId;
}

/** In the order in which a list shows its sections. */
export const GROCERY_CATEGORY_IDS = Object.keys(NAMES).map(Number) as GroceryCategoryId[];

const ITEMS: readonly GroceryCatalogItem[] = GROCERY_CATEGORY_IDS.flatMap((categoryId) =>
  NAMES[categoryId]
    .split(', ')
    .filter(Boolean)
    .map((name) => ({ name, categoryId })),
);

const MAX_SUGGESTIONS = 5;

/** Returns the items with a word that starts with `text`. Those whose name starts with it come first. */
export function suggestGroceryItems(text: string): readonly GroceryCatalogItem[] {
  const query = text.trim().toLowerCase();
  if (!query) return [];
  const startsWithQuery = ({ name }: GroceryCatalogItem) => name.toLowerCase().startsWith(query);
  return ITEMS.filter(({ name }) => ` ${name.toLowerCase()}`.includes(` ${query}`))
    .sort((a, b) => Number(startsWithQuery(b)) - Number(startsWithQuery(a)))
    .slice(0, MAX_SUGGESTIONS);
}

/** Lower-cases a name and makes its words singular, or nearly so: "Apples" and "apple" are both "appl". */
function normalizeWords(name: string): string {
  const words = name.toLowerCase().split(/[^\p{L}\p{N}-]+/u);
  return ` ${words.map((word) => word.replace(/ies$/, 'y').replace(/e?s?$/, '')).join(' ')} `;
}

/**
 * Finds the category of "Milk", but also of "2 l milk". Of several known names, the last one counts: apple juice is a
 * juice.
 */
export function findGroceryCategoryId(itemName: string): GroceryCategoryId {
  const name = itemName.trim().toLowerCase();
  const exact = ITEMS.find((item) => item.name.toLowerCase() === name);
  if (exact) return exact.categoryId;
  const words = normalizeWords(itemName);
  const getEnd = (item: GroceryCatalogItem) => {
    const itemWords = normalizeWords(item.name);
    const index = words.lastIndexOf(itemWords);
    // Of two names that end with the same word, the longer one is more specific.
    return index < 0 ? 0 : index + itemWords.length + itemWords.length / 1000;
  };
  const best = maxBy(ITEMS, getEnd);
  return best && getEnd(best) > 0 ? best.categoryId : OTHER_CATEGORY_ID;
}

/** `fallback` is used for a category that a newer client has added. */
export function getGroceryCategoryName(
  { formatMessage }: Pick<I18nFormats, 'formatMessage'>,
  categoryId: number,
  fallback = '',
): string {
  const knownId = GROCERY_CATEGORY_IDS.find((id) => id === categoryId);
  return knownId === undefined ? fallback : formatMessage(`GroceryCategory.${knownId}.name`);
}
