import { maxBy, sortBy } from 'es-toolkit';
import type { I18nFormats } from '../../../i18n/useI18n';
import { normalizeText } from '../../kit/utils/normalizeText';

/** The category of items that the catalogue doesn't know. */
const OTHER_CATEGORY_ID = 99;

/** The item names of each category. */
const NAMES = {
  0: 'Apples, Apricots, Asparagus, Aubergines, Avocados, Bananas, Basil, Beetroot, Blackberries, Blueberries, Broccoli, Brussels sprouts, Butternut squash, Cabbage, Carrots, Cauliflower, Celery, Cherries, Chillies, Clementines, Coriander, Corn, Courgettes, Cucumbers, Dill, Eggplants, Fennel, Figs, Fruit, Garlic, Ginger, Grapefruits, Grapes, Green beans, Herbs, Kale, Kiwis, Leeks, Lemons, Lettuce, Limes, Mandarins, Mangoes, Melons, Mint, Mushrooms, Nectarines, Onions, Oranges, Pak choi, Parsley, Parsnips, Peaches, Pears, Peas, Peppers, Pineapple, Plums, Potatoes, Pumpkin, Radishes, Raspberries, Rhubarb, Rocket, Rosemary, Salad, Shallots, Spinach, Spring onions, Spuds, Strawberries, Swede, Sweet corn, Sweet potatoes, Sweetcorn, Thyme, Tomatoes, Turnips, Vegetables, Watermelon, Zucchini',
  1: 'Brie, Butter, Buttermilk, Camembert, Cheddar, Cheese, Cottage cheese, Cream, Cream cheese, Crème fraîche, Double cream, Eggs, Feta, Goat cheese, Gouda, Half and half, Halloumi, Margarine, Mascarpone, Milk, Mozzarella, Oat milk, Parmesan, Quark, Ricotta, Sour cream, Soya milk, Yoghurt, Yogurt',
  2: 'Bagels, Baguette, Bread, Bread rolls, Buns, Burger buns, Cake, Cinnamon rolls, Croissants, Crumpets, Doughnuts, Muffins, Naan, Pita bread, Rolls, Scones, Toast, Tortillas, Wraps',
  3: 'Fish fingers, Frozen berries, Frozen peas, Frozen pizza, Frozen spinach, Ice, Ice cream, Ice cubes, Ice lollies, Oven chips, Pizza',
  4: 'Apple juice, Beer, Champagne, Cider, Coffee, Coffee beans, Cola, Gin, Ginger ale, Juice, Lemonade, Mineral water, Orange juice, Prosecco, Rum, Smoothies, Sparkling water, Squash, Tea, Tea bags, Teabags, Tonic water, Vodka, Water, Whisky, Wine',
  5: 'Antipasti, Chorizo, Cold cuts, Guacamole, Ham, Hummus, Olives, Pesto, Pickles, Prosciutto, Salami, Smoked turkey, Tofu',
  6: 'Biscuits, Cereal bars, Chewing gum, Chips, Chocolate, Cookies, Crackers, Crisps, Liquorice, Marshmallows, Mints, Nuts, Popcorn, Pretzels, Raisins, Rice cakes, Sweets',
  7: 'Almonds, Baked beans, Baking powder, Beans, Black pepper, Breadcrumbs, Cereal, Chickpeas, Chilli flakes, Chopped tomatoes, Cinnamon, Cocoa powder, Coconut milk, Coconut oil, Couscous, Curry powder, Flour, Golden syrup, Gravy, Honey, Icing sugar, Jam, Ketchup, Lentils, Maple syrup, Mayonnaise, Muesli, Mustard, Noodles, Oats, Oil, Olive oil, Oregano, Pancake mix, Paprika, Pasta, Peanut butter, Pepper, Porridge, Rice, Salad dressing, Salt, Sauce, Soup, Soy sauce, Spaghetti, Spices, Stock, Stock cubes, Sugar, Tahini, Tinned tomatoes, Tomato paste, Tomato sauce, Vanilla sugar, Vinegar, Walnuts, Yeast',
  8: 'Bacon, Beef, Burgers, Chicken, Chicken breasts, Duck, Lamb, Meat, Meatballs, Mince, Minced beef, Pork, Sausages, Steak, Turkey, Veal',
  9: 'Anchovies, Calamari, Cod, Crab, Fish, Fish fillets, Haddock, Kippers, Mackerel, Mussels, Prawns, Salmon, Sardines, Sea bass, Shrimp, Squid, Trout, Tuna',
  10: 'Body lotion, Conditioner, Cotton buds, Cotton pads, Dental floss, Deodorant, Face cream, Hair gel, Hand cream, Lip balm, Make-up remover, Mouthwash, Nail polish, Razor blades, Razors, Sanitary towels, Shampoo, Shaving cream, Shaving foam, Shower gel, Soap, Tampons, Tissues, Toothbrush, Toothpaste, Wet wipes',
  11: 'Aspirin, Cough drops, Cough syrup, Ibuprofen, Nasal spray, Painkillers, Paracetamol, Plasters, Protein powder, Sun cream, Sunscreen, Thermometer, Vitamins',
  12: 'Batteries, Bin bags, Bin liners, Bleach, Blue roll, Bog roll, Candles, Cleaning cloths, Dish soap, Dishwasher rinse aid, Dishwasher salt, Dishwasher tablets, Disinfectant, Fabric softener, Glass cleaner, Kitchen roll, Kitchen towels, Laundry detergent, Light bulbs, Loo roll, Matches, Rubber gloves, Sponges, Toilet cleaner, Toilet paper, Toilet rolls, Vacuum cleaner bags, Washing capsules, Washing powder, Washing-up liquid',
  13: 'Aluminium foil, Baking paper, Bowls, Cling film, Coffee filters, Corkscrew, Cutlery, Food containers, Freezer bags, Frying pan, Glasses, Mugs, Napkins, Plates, Straws, Tea towels',
  14: 'Balloons, Birthday candles, Birthday card, Gift bags, Glue, Paper cups, Paper plates, Ribbon, Sparklers, Wrapping paper',
  15: 'Baby food, Baby formula, Baby wipes, Diapers, Dummies, Nappies',
  16: 'Crayons, Erasers, Exercise books, Felt-tip pens, Notebooks, Pencil sharpener, Pencils, Ruler, Scissors',
  17: 'Charcoal, Compost, Fertiliser, Firelighters, Flowers, Hooks, Nails, Paint, Paintbrushes, Plant pots, Potting soil, Sandpaper, Screws, Seeds',
  18: 'Charger, Envelopes, Folders, Headphones, Pens, Printer ink, Printer paper, Stamps, Staples, Sticky notes, Sticky tape, USB stick',
  19: 'Bird seed, Cat food, Cat litter, Cat treats, Dog food, Dog treats, Fish food, Hay, Poo bags',
  20: 'Bicycle tube, Football, Hot-water bottle, Tennis balls, Water bottle, Yoga mat',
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

/**
 * Returns the items with a word that starts with `text`. Those whose name starts with it come first, and short names
 * before long ones: "Eggs" before "Eggplants".
 */
export function suggestGroceryItems(text: string): readonly GroceryCatalogItem[] {
  const query = normalizeText(text.trim());
  if (!query) return [];
  const found = ITEMS.filter(({ name }) => ` ${normalizeText(name)}`.includes(` ${query}`));
  return sortBy(found, [
    ({ name }) => (normalizeText(name).startsWith(query) ? 0 : 1),
    ({ name }) => name.length,
  ]).slice(0, MAX_SUGGESTIONS);
}

/** Removes differences of case and accents, and makes words nearly singular: "Apples" and "apple" are both "appl". */
function normalizeWords(name: string): string {
  const words = normalizeText(name).split(/[^\p{L}\p{N}]+/u);
  return ` ${words.map((word) => word.replace(/ies$/, 'y').replace(/e?s?$/, '')).join(' ')} `;
}

/** What follows is a remark, as in "Milk for the coffee", "Tuna in oil" and "Yoghurt, no sugar". */
const REMARK = /[,(]| (?:for|from|in|no|with|without) /i;

/** Of several known names, the last one counts: apple juice is a juice. */
function findItem(text: string): GroceryCatalogItem | undefined {
  const words = normalizeWords(text);
  const getEnd = (item: GroceryCatalogItem) => {
    const itemWords = normalizeWords(item.name);
    const index = words.lastIndexOf(itemWords);
    // Of two names that end with the same word, the longer one is more specific.
    return index < 0 ? 0 : index + itemWords.length + itemWords.length / 1000;
  };
  const best = maxBy(ITEMS, getEnd);
  return best && getEnd(best) > 0 ? best : undefined;
}

/** Finds the category of "Milk", but also of "2 l milk". */
export function findGroceryCategoryId(itemName: string): GroceryCategoryId {
  const name = itemName.trim().toLowerCase();
  const item =
    ITEMS.find((item) => item.name.toLowerCase() === name) ??
    findItem(name.split(REMARK, 1)[0] ?? '') ??
    findItem(name);
  return item?.categoryId ?? OTHER_CATEGORY_ID;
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
