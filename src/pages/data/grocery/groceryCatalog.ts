/*
 * Holds the grocery catalogue, suggests its items while someone types, and sorts typed names into
 * categories. The names per category are flattened once into a list of items, which both searches
 * scan. Suggestions compare the beginnings of words, whereas the category search compares whole
 * words without their plural endings, after trying an exact match. A name that matches nothing
 * gets the category for unknown items, so the category search has a result for every input.
 */
import { maxBy, sortBy } from 'es-toolkit';
import type { I18nFormats } from '../../../i18n/useI18n';
import { normalizeText } from '../../kit/utils/normalizeText';

/** The category of items that the catalogue doesn't know. */
const OTHER_CATEGORY_ID = 99;

/** The item names of each category. */
const NAMES = {
  0: 'Apples, Apricots, Arugula, Asparagus, Aubergines, Avocados, Bananas, Basil, Bean sprouts, Beetroot, Bell peppers, Blackberries, Blueberries, Broccoli, Brussels sprouts, Butternut squash, Cabbage, Carrots, Cauliflower, Celery, Cherries, Chillies, Cilantro, Clementines, Coconut, Coriander, Corn, Courgettes, Cranberries, Cress, Cucumbers, Dates, Dill, Edamame, Eggplants, Fennel, Figs, Fruit, Garlic, Ginger, Grapefruits, Grapes, Green beans, Green onions, Herbs, Iceberg, Jalapeños, Kale, Kiwis, Leeks, Lemons, Lettuce, Limes, Mandarins, Mange tout, Mangoes, Melons, Mint, Mushrooms, Nectarines, Onions, Oranges, Pak choi, Papaya, Parsley, Parsnips, Peaches, Pears, Peas, Peppers, Pineapple, Plantains, Plums, Potatoes, Pumpkin, Radishes, Raspberries, Rhubarb, Rocket, Romaine, Rosemary, Runner beans, Salad, Satsumas, Scallions, Shallots, Spinach, Spring greens, Spring onions, Spuds, Strawberries, Swede, Sweet corn, Sweet potatoes, Sweetcorn, Thyme, Tomatoes, Turnips, Vegetables, Watermelon, Zucchini',
  1: 'Almond milk, Brie, Butter, Buttermilk, Camembert, Cheddar, Cheese, Cottage cheese, Cream, Cream cheese, Creamer, Crème fraîche, Custard, Double cream, Eggnog, Eggs, Feta, Goat cheese, Gouda, Half & half, Half and half, Halloumi, Kefir, Margarine, Mascarpone, Milk, Mozzarella, Oat milk, Parmesan, Quark, Ricotta, Semi skimmed, Skimmed milk, Sour cream, Soya milk, String cheese, Whipped cream, Yoghurt, Yogurt',
  2: 'Bagels, Baguette, Bread, Bread rolls, Brownies, Buns, Burger buns, Cake, Cinnamon rolls, Croissants, Crumpets, Cupcakes, Donuts, Doughnuts, English muffins, Flapjacks, Loaf, Muffins, Naan, Pie, Pita, Pita bread, Pitta, Rolls, Scones, Sourdough, Taco shells, Toast, Tortillas, Wraps',
  3: 'Chicken nuggets, Dumplings, Fish fingers, Fish sticks, French fries, Fries, Frozen berries, Frozen peas, Frozen pizza, Frozen spinach, Frozen waffles, Ice, Ice cream, Ice cubes, Ice lollies, Oven chips, Pizza, Popsicles, Tater tots, Waffles',
  4: 'Apple juice, Beer, Bourbon, Champagne, Cider, Coffee, Coffee beans, Cola, Cordial, Energy drinks, Gin, Ginger ale, Hot chocolate, Iced tea, Juice, Kombucha, Lemon juice, Lemonade, Mineral water, Orange juice, Prosecco, Rum, Seltzer, Smoothies, Soda, Sparkling water, Sports drinks, Squash, Tea, Tea bags, Teabags, Tequila, Tonic, Tonic water, Vodka, Water, Whisky, Wine',
  5: 'Antipasti, Chorizo, Cold cuts, Deli meat, Falafel, Gherkins, Guacamole, Ham, Hummus, Lunch meat, Olives, Pastrami, Pepperoni, Pesto, Pickles, Prosciutto, Quiche, Salami, Salsa, Scotch eggs, Smoked turkey, Sushi, Tempeh, Tofu',
  6: 'Biscuits, Candy, Cashews, Cereal bars, Chewing gum, Chips, Chocolate, Cookies, Crackers, Crisps, Custard creams, Digestives, Fruit snacks, Graham crackers, Granola bars, Gum, Liquorice, Marshmallows, Mints, Nuts, Oatcakes, Peanuts, Pistachios, Popcorn, Pretzels, Raisins, Rice cakes, Saltines, Sultanas, Sweets, Tortilla chips, Trail mix',
  7: 'Almonds, Applesauce, Baked beans, Baking powder, Baking soda, Balsamic, BBQ sauce, Beans, Bicarb, Black pepper, Bouillon, Breadcrumbs, Broth, Capers, Cereal, Chia seeds, Chickpeas, Chilli flakes, Chopped tomatoes, Chutney, Cinnamon, Cocoa, Cocoa powder, Coconut milk, Coconut oil, Cooking oil, Corn starch, Cornflakes, Cornflour, Cornstarch, Couscous, Cumin, Curry paste, Curry powder, Flax seeds, Flour, Golden syrup, Granola, Gravy, Honey, Hot sauce, Icing sugar, Jam, Jelly, Ketchup, Lasagne, Lentils, Mac and cheese, Macaroni, Maple syrup, Marmalade, Mayo, Mayonnaise, Muesli, Mustard, Noodles, Oatmeal, Oats, Oil, Olive oil, Oregano, Pancake mix, Pancake syrup, Paprika, Passata, Pasta, Peanut butter, Penne, Pepper, Pickled onions, Porridge, Prunes, Pudding, Ramen, Ranch dressing, Relish, Rice, Salad cream, Salad dressing, Salt, Sauce, Soup, Soy sauce, Spaghetti, Spices, Stock, Stock cubes, Stuffing, Sugar, Sunflower seeds, Syrup, Tahini, Tinned tomatoes, Tomato paste, Tomato sauce, Turmeric, Vanilla, Vanilla sugar, Vinegar, Walnuts, Yeast',
  8: 'Bacon, Beef, Burgers, Chicken, Chicken breasts, Duck, Gammon, Ground beef, Ground turkey, Hamburgers, Hot dogs, Lamb, Meat, Meatballs, Mince, Minced beef, Pork, Pork chops, Ribs, Sausages, Steak, Turkey, Veal',
  9: 'Anchovies, Calamari, Catfish, Cod, Crab, Fish, Fish cakes, Fish fillets, Haddock, Halibut, Kippers, Lobster, Mackerel, Mussels, Oysters, Perch, Prawns, Salmon, Sardines, Sea bass, Shrimp, Squid, Tilapia, Trout, Tuna, Walleye',
  10: 'Body lotion, Body wash, Conditioner, Cotton buds, Cotton pads, Cotton swabs, Dental floss, Deodorant, Face cream, Floss, Hair gel, Hair ties, Hairspray, Hand cream, Lip balm, Lotion, Make-up remover, Mouthwash, Nail polish, Nail varnish remover, Pads, Razor blades, Razors, Sanitary towels, Shampoo, Shaving cream, Shaving foam, Shower gel, Soap, Tampons, Tissues, Toothbrush, Toothpaste, Wet wipes, Wipes',
  11: 'Allergy pills, Antacids, Aspirin, Band-aids, Bandages, Bandaids, Bug spray, Cod liver oil, Cold medicine, Contact lens solution, Cough drops, Cough syrup, Hay fever tablets, Ibuprofen, Insect repellent, Nasal spray, Painkillers, Paracetamol, Plasters, Protein powder, Sun cream, Sunscreen, Thermometer, Throat sweets, Vitamins',
  12: 'Air freshener, Batteries, Bin bags, Bin liners, Bleach, Blue roll, Bog roll, Broom, Candles, Cleaning cloths, Dish detergent, Dish soap, Dishcloths, Dishwasher pods, Dishwasher rinse aid, Dishwasher salt, Dishwasher tablets, Dishwasher tabs, Disinfectant, Dryer sheets, Fabric softener, Garbage bags, Glass cleaner, Kitchen roll, Kitchen towels, Laundry detergent, Light bulbs, Lightbulbs, Loo roll, Matches, Mop, Paper towels, Rubber gloves, Sponges, Toilet cleaner, Toilet paper, Toilet rolls, Trash bags, Vacuum cleaner bags, Washing capsules, Washing powder, Washing-up liquid',
  13: 'Aluminium foil, Baking paper, Bowls, Cling film, Clingfilm, Coffee filters, Corkscrew, Cutlery, Foil, Food containers, Freezer bags, Frying pan, Glasses, Mugs, Napkins, Parchment paper, Plastic cups, Plastic forks, Plastic wrap, Plates, Sandwich bags, Straws, Tea towels, Tin foil, Tinfoil, Zip bags, Ziploc bags, Ziplock bags',
  14: 'Balloons, Birthday candles, Birthday card, Gift bags, Gift card, Glue, Paper cups, Paper plates, Ribbon, Sparklers, Wrapping paper',
  15: 'Baby food, Baby formula, Baby wipes, Diapers, Dummies, Nappies, Pull-ups, Sippy cup',
  16: 'Construction paper, Crayons, Erasers, Exercise books, Felt-tip pens, Glue sticks, Markers, Notebooks, Pencil sharpener, Pencils, Poster board, Ruler, Scissors',
  17: 'Charcoal, Compost, Fertiliser, Firelighters, Firewood, Flowers, Hooks, Kindling, Lighter fluid, Mulch, Nails, Paint, Paintbrushes, Plant pots, Potting soil, Propane, Sandpaper, Screws, Seeds, Soil',
  18: 'Charger, Duct tape, Envelopes, Folders, Headphones, Pens, Printer ink, Printer paper, Stamps, Staples, Sticky notes, Sticky tape, Tape, USB stick',
  19: 'Bird food, Bird seed, Cat food, Cat litter, Cat treats, Dog bones, Dog chews, Dog food, Dog treats, Fish food, Hay, Kitty litter, Poo bags, Poop bags',
  20: 'Bicycle tube, Football, Hot-water bottle, Tennis balls, Water bottle, Yoga mat',
  21: 'Board game, Building blocks, Doll, Jigsaw puzzle, Teddy bear',
  22: 'Gloves, Pyjamas, Socks, Tights, T-shirts, Underwear',
  23: 'Organic eggs, Organic milk, Organic vegetables, Quinoa',
  [OTHER_CATEGORY_ID]: '',
} as const;

/**
 * Derived from the keys of `NAMES`, so a new category there extends this type, the list of IDs and
 * the items. Its translated name has to be added as a message too.
 */
export type GroceryCategoryId = keyof typeof NAMES;

export interface GroceryCatalogItem {
  readonly name: string;
  readonly categoryId: GroceryCategoryId;
}

/** In the order in which a list shows its sections. */
export const GROCERY_CATEGORY_IDS = Object.keys(NAMES).map(Number) as GroceryCategoryId[];

/**
 * Integer keys are listed in ascending order, so the items run from category 0 upwards, and a
 * search that takes the first match prefers the lower category. Splitting an empty text yields one
 * empty name, which the filter drops so that it never becomes an item.
 */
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
  // Without this, the search below would look for a lone space, which every name has in front, and
  // so would find the whole catalogue.
  if (!query) return [];
  // The space before both texts ties the match to the start of a word: "egg" finds "Eggs" and
  // "Scotch eggs", but "nog" doesn't find "Eggnog". A query of several words works too, as "green
  // on" finds "Green onions".
  const found = ITEMS.filter(({ name }) => ` ${normalizeText(name)}`.includes(` ${query}`));
  // Sorting comes before cutting, so the limit drops the weakest matches. For "egg" the order is
  // Eggs, Eggnog, Eggplants, and then Scotch eggs and Organic eggs, which only contain a word that
  // starts with it.
  return sortBy(found, [
    ({ name }) => (normalizeText(name).startsWith(query) ? 0 : 1),
    ({ name }) => name.length,
  ]).slice(0, MAX_SUGGESTIONS);
}

/** Removes differences of case and accents, and makes words nearly singular: "Apples" and "apple" are both "appl". */
function normalizeWords(name: string): string {
  // Splits at everything that is neither a letter nor a digit, so "Washing-up liquid" and "washing
  // up liquid" give the same words.
  const words = normalizeText(name).split(/[^\p{L}\p{N}]+/u);
  // The "ies" rule has to run first: it turns "cherries" into "cherry" and both "cookie" and
  // "cookies" into "cooky". The second rule alone would leave "cherri", which doesn't match
  // "cherry". The outer spaces let a search for " egg " match whole words only, so "eggcup" is not
  // an egg.
  return ` ${words.map((word) => word.replace(/ies?$/, 'y').replace(/e?s?$/, '')).join(' ')} `;
}

/** What follows is a remark, as in "Milk for the coffee", "Tuna in oil" and "Yoghurt, no sugar". */
const REMARK = /[,(]| (?:for|from|in|no|with|without) /i;

/** Of several known names, the last one counts: apple juice is a juice. */
function findItem(text: string): GroceryCatalogItem | undefined {
  const words = normalizeWords(text);
  // Scores a name by where it ends in the text, plus a thousandth of its length. In " organic milk
  // 1 l ", " milk " starts at 8 and is 6 long, which gives 14.006, while " organic milk " starts
  // at 0 and is 14 long, which gives 14.014 and wins. The fraction stays below 1 for names of this
  // size, so it decides only between names that end at the same place. A name that doesn't occur
  // scores 0.
  const getEnd = (item: GroceryCatalogItem) => {
    const itemWords = normalizeWords(item.name);
    // If a name occurs twice, its last occurrence counts, in line with the rule that the last name
    // decides.
    const index = words.lastIndexOf(itemWords);
    // Of two names that end with the same word, the longer one is more specific.
    return index < 0 ? 0 : index + itemWords.length + itemWords.length / 1000;
  };
  const best = maxBy(ITEMS, getEnd);
  // `maxBy` returns an item even when all scores are 0, so the score has to be checked again
  // before the item counts as found.
  return best && getEnd(best) > 0 ? best : undefined;
}

/** Finds the category of "Milk", but also of "2 l milk". */
export function findGroceryCategoryId(itemName: string): GroceryCategoryId {
  const name = itemName.trim().toLowerCase();
  // The order of the three attempts matters. The exact match tells "pepper", a spice, from
  // "peppers", a vegetable, which `normalizeWords` makes equal. Next, the part before a remark is
  // searched, so "milk for the coffee" is milk and not coffee. The whole text comes last, for
  // names whose first part holds nothing known: "(large) eggs" is empty before the bracket, but
  // the full text still finds "Eggs".
  const item =
    ITEMS.find((item) => item.name.toLowerCase() === name) ??
    findItem(name.split(REMARK, 1)[0] ?? '') ??
    findItem(name);
  // Category 0 is a real category, so the fallback must depend on a missing item and not on a
  // falsy ID.
  return item?.categoryId ?? OTHER_CATEGORY_ID;
}

/** `fallback` is used for a category that a newer client has added. */
export function getGroceryCategoryName(
  { formatMessage }: Pick<I18nFormats, 'formatMessage'>,
  categoryId: number,
  fallback = '',
): string {
  // The lookup narrows a plain number to a known ID, so a message is requested only for a category
  // in this catalogue. The result is compared with undefined because 0 is a valid ID.
  const knownId = GROCERY_CATEGORY_IDS.find((id) => id === categoryId);
  return knownId === undefined ? fallback : formatMessage(`GroceryCategory.${knownId}.name`);
}
