import {
  FOREIGN_DAYTIME,
  FOREIGN_DEPARTURE,
  FOREIGN_HAIRDRESSER,
  FOREIGN_LEISURE,
} from './foreignEventWords';

/** What is bought for an event, as in "Yoga mat 12.15". */
const GOODS =
  'tickets|insurance|list|mat|shoes|boots|kit|ball|racket|strings|bag|gift|present|outfit|costume|dress|food|snacks|cake|money|supplies|rentals?|planning|platters?|decorations|invit(?:es|ations)|menu|tech|repairs?|hood|hvac|ac|rtu|kitchen|manager|staff|equipment|lights|floor|roof';
/** Appointments in the daytime. */
const DAYTIME =
  'meeting|mtg|keynote|all[- ]hands|(?<!^|(?:with|w|and|for|mit|avec|con) )guy|plasterer|decorator|stand-?up|slot|clinic|surgery|dentist[ae]?|doctor|gp|vet|appointment|appt|interview|lecture|exam|mock|jabs?|viewings?|inspection|ward round|assembly|physio|optician|eye test|scan|check-?up|massage|therap(?:y|ist)|contractor|delivery|plumber|electrician|engineer|boiler|cleaner|builder|carpenter|chimney sweep|fitter|gardener|glazier|handyman|joiner|locksmith|mechanic|painter|roofer|(?:give|donate) blood|collection|(?:cancer|vision|hearing) screenings?|technician|tiler|\\p{L}*(?:arzt|termin)|besprechung|prufung|handwerker|dachdecker|elektriker|gartner|glaser|installateur|klempner|maler|monteur|schornsteinfeger|schreiner|techniker|tischler';
const LEISURE =
  "doors(?= (?:at |open )?\\d)|private view|(?:leaving|works?|retirement) do|concert|gig|theat(?:re|er)|cinema|film|movie|(?<!(?:bio|chem|maths?|spelling|history|science|spanish|pop|stats) )quiz|bingo|poker|karaoke|comedy|opera|panto|disco|party|book club|curfew|euchre|mahjong|canasta|dominoes|cards(?= (?:at|with|mon|tue|wed|thu|fri|sat|sun|\\d))|youth group|(?:girls|guys|lads)['’]? night|(?:knitting|crochet)(?! (?:wool|yarn|needles|hooks?|pattern)(?!\\p{L}))|relief society|bunco|housewarming|potluck|pregame|bonfire|live(?= (?:w|with|at|mon|tue|wed|thu|fri|sat|sun))|wetherspoons|(?<=^)spoons|(?:writers?|book|reading|craft) group|(?:friends|guests|in-?laws) (?:arriv\\p{L}*|get here)|drinks|pub|restaurant|curry|tapas|\\d+ covers|meal(?= (?:out|with|w|half|for|at|\\d))|anniversary(?! (?:card|gift|present|cake|flowers))|table booked|book(?:ed)? (?:a )?table|show(?= (?:starts|at|\\d))|bar(?= (?:opens|till))|reservations?|bowling|darts|(?<=^|play )bridge(?! (?:loan|repair|toll))|skittles|whist|snooker|(?:wine|gin|whisky|whiskey|beer) tasting|date(?= w)|(?:wine|gin|beers?|pints?|prosecco)(?= (?:with|w|at|mon|tue|wed|thu|fri|sat|sun))|open mic|pizza(?= (?:with|w|at|\\d|mon|tue|wed|thu|fri|sat|sun))|(?:[4-9]0th|(?<=(?:['’]|mum|mom|dad|nan|gran)s )[23]0th)(?! (?:street|st|ave|floor))|(?:family |birthday )?meal(?= (?:mon|tue|wed|thu|fri|sat|sun))|(?:hen|stag) do|jam(?= (?:at|with|session))|coming (?:round|over)|bbq|barbecue|take-?away|ale|carols|formal|prom|(?:charity|fundraising|black[- ]tie|awards|museum|hospital|winter|spring) gala|homecoming|(?:school|barn|charity) dance|babysit\\p{L}*|table (?:at|for (?:\\d+|two|four|six))";
/** Choirs and bands, which begin at 9 only in the morning. */
const REHEARSAL =
  'read[- ]?thr(?:u|ough)|table read|(?:tech|dress) run|cast (?:meeting|mtg)|choir|rehears\\p{L}*|reh|sound ?check|orchestra|recital|ceilidh|quartet|ensemble|band practice';
const MATCH =
  'vs?(?=\\.? )|match|pickleball|padel|games?|soccer|basketball|netball|volleyball|hockey|rugby|badminton|squash(?= \\d| w(?:ith)?(?!\\p{L}))|semi(?:[- ]?final)?|quarter[- ]?final|cup(?! of)|league|footy|(?:five|\\d)[- ]a[- ]side';
/** Clubs and matches, which meet in the evening or during the day. */
const CLUB = `${MATCH}|club|bible study|study group|training|practice|agm|committee|pta|hoa|scouts|cubs|beavers|rainbows|explorers|rangers|brownies|guides|(?:swim|track) meet`;
/** What takes place at any hour. */
const ACTIVITY =
  "lessons?|parents['’]? evening|class|piano|guitar|violin|drums|singing|tutor(?:ing)?|breakfast|brunch|lunch|dinner|supper|coffee|shift|handover|nativity|detention|playdate|school run|pick[- ]?up|drop[- ]?off|golf|football|tennis|swimming|gym|yoga|pilates|judo|karate|ballet|dance|hip[- ]?hop|salsa|zumba|ko|kick[- ]?off|tea(?= (?:at|with|w|round) )|park ?run|check-?out|check-?in|tailgate|cookout|church|mass|haircut";
/** Where people go at an hour that is hardly ever written without a day. A number alone can be a price, as in "Nails 25". */
const APPOINTMENT =
  'dentists|doctors|gps|vets|physios|opticians|barbers?|hair(?:dressers?)?|nails|brows|lashes|facial|spa|blood test|x-?ray|mri|ultrasound|hospital|bank|solicitors?|lawyers?|accountants?|estate agents?|surveyor|valuation|registrar|midwife|health visitor|osteo(?:path)?|chiropractor|podiatrist|funeral|ceremony|christening|baptism|weddings?|site visit|open day|induction|webinar|audit|tasting|fitting|consult(?:ation)?|assessment|conference|soft play|trivia|start|alarm|market|garage|mot|nursery|school|station|airport|zoom|chiro|pt|client|bootcamp|spin|eye exam|site walk|\\p{L}+(?:ologist|iatrist|odontist|ediatrician)';
/** As in "Ann arriving 4 Friday". */
const MOVEMENT =
  'over|(?:drop|pick|take|bring) (?:\\p{L}+ ){1,3}(?:off|up|in|back)|starts|coming|arriv(?:es?|ing)|leav(?:es?|ing)|departs?|opens?|clos(?:es|ing)|close(?= \\d)|finish(?:es|ing)?|shuts?|(?:with|w) \\p{L}+(?= \\d)|m(?:rs?|s|iss) \\p{L}+(?= \\d)|home|back|here|round|taxi|cab|uber|train|ferry|flight|wake(?: \\p{L}+)?|get up';
const FLIGHT = 'flights?|fly|airport';
/** What people plan long before. */
const PLANNED_EARLY =
  'weddings?|concert|festival|conference|marathon|flights?|holidays?|vacation|trip|tickets|due|hochzeit|urlaub|mariage|vacances|boda|vacaciones';

const eventPattern = (words: string) =>
  new RegExp(`(?<!\\p{L})(?:${words})(?!\\p{L}| (?:${GOODS})(?!\\p{L}))`, 'iu');

const EVENT = eventPattern(
  [DAYTIME, LEISURE, REHEARSAL, CLUB, ACTIVITY, APPOINTMENT, FLIGHT, PLANNED_EARLY].join('|'),
);
const EARLY_EVENT = eventPattern(PLANNED_EARLY);

/** Whether a text names something that takes place at a certain time. */
export const namesEvent = (text: string) => EVENT.test(text);
export const namesEarlyEvent = (text: string) => EARLY_EVENT.test(text);

/** A word for something that has an hour. */
export const EVENT_WORD = `(?<!\\p{L})(?:${DAYTIME}|${LEISURE}|${REHEARSAL}|${CLUB}|${ACTIVITY}|${APPOINTMENT}|${MOVEMENT})(?!\\p{L}| (?:${GOODS})(?!\\p{L}))`;
/** Matches anywhere after such a word, as in "Dentist 9.30 Friday". */
export const AFTER_EVENT = `(?<=${EVENT_WORD}.*)`;

/** A single event, as in "Friday 3 dentist", but not in "Friday 3 lessons". */
export const ONE_EVENT = `(?!(?:doors|lessons|viewings|jabs|games|weddings|flights)(?!\\p{L}))(?:${DAYTIME}|${LEISURE}|${REHEARSAL}|${CLUB}|${ACTIVITY}|${APPOINTMENT})(?!\\p{L})`;

/** Rejects things after "call", "ring", "phone" and "meet", as in "Phone bill 12" and "Call centre 4". */
export const NOT_A_THING =
  '(?! (?:of|bill|case|contract|credit|top|charger|repair|box|battery|screen|binder|road|pull|light|cent(?:re|er)|sheet|log|list|button|target|goal|quota|deadline)s?(?!\\p{L}))';

/** Meeting or calling somebody, as in "Ring Tom 4 on Friday", unlike in "New phone 6.25". */
export const CONTACT = `(?<!\\p{L})(?:check (?:on|in)|look in|pick ?up|pick (?:\\p{L}+ ){1,2}up|collect|fetch|drop ?off|drop (?:\\p{L}+ ){1,2}off|(?:call|(?:ring|phone|meet|skype|facetime)(?= \\p{L}))${NOT_A_THING})(?!\\p{L})`;

/** What hardly ever has a price beside it, unlike in "Yoga mat 12.30". */
export const TIMED_EVENT = `(?:${CONTACT}|(?<!\\p{L})(?:${DAYTIME}|${REHEARSAL}|${CLUB}|lessons?|class|nursery run|train|ferry|flight|lands|kick[- ]?off|haircut|hairdresser|barber|dr|zoom|film|school|breakfast|brunch|lunch|dinner|supper|parents['’]? evening|coffee morning|tea(?= (?:at|with|w|round) )|induction|(?:sound|av|tech|line) check|funeral|ceremony|service|christening|(?:football|tennis|swimming|gym|yoga|ballet|dance)(?= (?:\\d|(?:with|w|at|in|for) )))(?!\\p{L}))`;

/** What hardly anybody writes a price for, unlike for a dance class. */
export const UNPRICED = `(?<!\\p{L})(?:${DAYTIME}|(?:vet|dentist|doctor|optician|physio|orthodontist)s?|train|tram|bus|coach|ferry|flight)(?!\\p{L})`;

/** What has an hour by which people name it, as in "the 3pm meeting". */
export const TIMED_THING =
  'meeting|mtg|call|zoom|class|lesson|practice|training|session|shift|rehearsal|appointment|appt|interview|webinar|stand-?up|demo|review|presentation|exam|mass|service|show|game|match|train|bus|flight|film|movie|kick-?off|pick-?up|dinner|lunch|party|showing|viewing|cutover|delivery|slot';

/** The usual hours of some events, from the first one to before the last one, and the first one on working days. */
export const USUAL_HOURS: readonly (readonly [RegExp, number, number, number?])[] = [
  // These meetings are in the evening.
  [
    eventPattern(
      "agm|pta|pcc|hoa|cttee|wi(?!-)|governors?|slimming world|bell ring(?:ing|ers)|young farmers|nfu|meeting village hall|committee|council|parents?['’]? (?:meeting|mtg|night)|town hall|board (?:meeting|mtg)|(?:school|zoning|planning|library|co-?op) board|(?:scouts?|cubs?|brownies|guides|club|rotary|flat|house(?:mates?)?|residents['’]?|parish|church|neighbou?rhood) (?:meeting|mtg)",
    ),
    9,
    21,
  ],
  [eventPattern('(?:church|mass)(?! (?:concert|social|supper|hall))'), 7, 20],
  [eventPattern('(?:staff|team) (?:meeting|mtg)|huddle|stand-?up'), 6, 18],
  // "Dentist 9:15" is tomorrow's if that time has passed today.
  [
    eventPattern(
      `${DAYTIME}|survey(?:or)?|quote|estimate|site visit|valuation|supplier|patient|porter|briefing`,
    ),
    7,
    20,
  ],
  [eventPattern('from (?:\\p{L}+ )?(?:nursery|daycare|school)'), 9, 20],
  [eventPattern('karaoke|curfew|last dance|night ?club'), 17, 24],
  [eventPattern('(?:swim|track|gymnastics) meet|warm-?ups?'), 6, 18],
  // Somebody has to be fetched from there.
  [eventPattern('disco (?:\\p{L}+ )*(?:pick ?up|collect)|(?:pick ?up|collect) .*(?:disco|prom)'), 18, 24],
  // A concert at 9 is in the evening, but a party at 10 can be in the morning.
  [eventPattern(LEISURE), 10, 24],
  [eventPattern('(?<=^)watch(?!.* (?:race|meet|soccer|swim|recital|practice|kids))|telly|itv|bbc'), 17, 24],
  [eventPattern('opens'), 5, 17],
  [eventPattern(REHEARSAL), 9, 21],
  // In the morning and the afternoon.
  [
    eventPattern(
      '(?:to|at) (?:nursery|daycare)|(?:to|from|(?:drop|take) \\p{L}+ at) school|school (?:run|bus|drop[- ]?off)|nursery run|daycare|carpool',
    ),
    6,
    18,
  ],
  // Before noon only at the weekend.
  [eventPattern(MATCH), 8, 22, 10],
  [eventPattern(CLUB), 8, 20],
  [eventPattern(FLIGHT), 4, 18],
  [eventPattern('lessons?|class|ballet|jazz|tap|hip[- ]?hop|danc(?:e|ing)|salsa|zumba|karate|judo'), 8, 20],
  // Nobody is called at 7 in the morning.
  [eventPattern('phone|ring|call|meet|facetime|skype'), 8, 20],
  // "Collect the cake 10.30" is hardly in the evening.
  [eventPattern('drop (?:\\p{L}+ ){0,2}off|drop-?off'), 6, 19],
  [eventPattern('pick ?up|collect|fetch'), 6, 22],
  [eventPattern('donuts?|doughnuts?|bagels|pastries'), 6, 17],
  [eventPattern('coffee|brunch|golf|tee'), 7, 19],
  [eventPattern('dr|haircut|service'), 7, 20],
  [eventPattern('trivia'), 10, 24],
  [eventPattern(APPOINTMENT), 7, 20],
  [eventPattern("nye|new year['’]?s eve"), 12, 24],
  [eventPattern(FOREIGN_LEISURE), 10, 24],
  [eventPattern(FOREIGN_DAYTIME), 7, 19],
  [eventPattern(FOREIGN_HAIRDRESSER), 8, 21],
  [eventPattern(FOREIGN_DEPARTURE), 5, 17],
];
