/** Appointments in the daytime, in other languages than English. */
export const FOREIGN_DAYTIME = [
  'handwerker|sperrmull|elektriker|klempner|installateur|monteur|maler|maurer|schornsteinfeger|werkstatt|lieferung|bank|amt|schule|kita|schwimmbad|zoo|besichtigung|ubergabe|visite|vorlesung|seminar|klausur|vorstellungsgesprach',
  'medecin|pediatre|plombier|livraison|livrer|entretien|notaire|ecole|examen',
  'medico|medica|pediatra|fontanero|entregar?|entrevista|notario|colegio|cole|taller',
  'idraulico|consegna|consegnare|colloquio|notaio|scuola|esame|officina',
  'encanador|reuniao|escola|prova|cartorio',
  'tandarts|huisarts|kinderarts|loodgieter|levering|leveren|overleg|vergadering|sollicitatie|notaris',
  'dentysta|lekarz|hydraulik|dostawa|spotkanie|szkola|rozmowa',
  'tandlakare|tandlaege|tannlege|mote|mode|lakare|zubar|schuzka|стоматолог|врач|встреча|toplanti|disci',
  '(?<!(?:family|class|school|college|year) )reunion|riunione',
].join('|');

/**
 * A bare alternation with no group around it, so a pattern that embeds it has to wrap it, or its
 * bars would split the surrounding pattern. Latin words stand without accents: "saída" fits
 * "saida" only once its accent has been folded away.
 */
export const FOREIGN_DEPARTURE = 'abfahrt|abflug|partenza|salida|saida|vertrek|avgang|wyjazd|odjezd|отъезд';

/**
 * Has no word boundaries of its own, so "friseur" would also match inside a longer word unless the
 * embedding pattern adds them. "frisor" stands for the spelling with an umlaut after folding.
 */
export const FOREIGN_HAIRDRESSER =
  'friseur|coiffeur|peluqueria|parrucchiere|cabeleireiro|kapper|fryzjer|frisor|parturi|парикмахер';

/** What usually takes place in the evening. */
export const FOREIGN_LEISURE =
  'kino|konzert|theater|oper|stammtisch|kneipe|\\p{L}*chor(?:probe)?|orchesterprobe|kegeln|cine(?:ma)?|concierto|concerto|teatro|fiesta|festa|bioscoop|feest|koncert|teatr|konsert|кино|концерт|театр|\\p{L}+(?<!sonn|heilig)abend';
