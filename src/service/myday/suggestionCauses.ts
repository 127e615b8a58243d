/*
 * Holds the reasons that My Day suggestions show, in the languages of a fixed table. A lookup
 * picks one language's phrases, or the English ones, and hands them on unchanged except for the
 * overdue text. That one takes a formatted day in the table but a date in the returned object, so
 * that the day's name and the phrase around it match in language.
 */
import type { TZDate } from '@date-fns/tz';

interface CauseTexts {
  readonly planned: string;
  readonly today: string;
  readonly tomorrow: string;
  readonly getOverdue: (day: string) => string;
}

/**
 * The day follows a colon, so the overdue phrase is the same for every day: 'Überfällig' and
 * 'Montag' give "Überfällig: Montag".
 */
function define(planned: string, today: string, tomorrow: string, overdue: string): CauseTexts {
  return { planned, today, tomorrow, getOverdue: (day) => `${overdue}: ${day}` };
}

const ENGLISH: CauseTexts = {
  planned: 'You planned it yesterday',
  today: 'Due today',
  tomorrow: 'Due tomorrow',
  getOverdue: (day) => `Overdue since ${day}`,
};

/**
 * Keys are matched exactly: 'pt-BR' is found, but 'pt' and 'pt-br' fall back to English. Each key
 * also serves as a locale, so it must be a valid language tag.
 */
const TEXTS: Readonly<Record<string, CauseTexts>> = {
  ar: define('من الأمس', 'مستحقة اليوم', 'مستحقة غدًا', 'متأخرة'),
  cs: define('Ze včerejška', 'Termín dnes', 'Termín zítra', 'Po termínu'),
  da: define('Fra i går', 'Forfalder i dag', 'Forfalder i morgen', 'Forfaldt'),
  de: define('Von gestern', 'Heute fällig', 'Morgen fällig', 'Überfällig'),
  es: define('De ayer', 'Vence hoy', 'Vence mañana', 'Venció'),
  fr: define("D'hier", "Pour aujourd'hui", 'Pour demain', 'En retard'),
  he: define('מאתמול', 'לביצוע היום', 'לביצוע מחר', 'באיחור'),
  hu: define('Tegnapról', 'Ma esedékes', 'Holnap esedékes', 'Lejárt'),
  id: define('Dari kemarin', 'Jatuh tempo hari ini', 'Jatuh tempo besok', 'Terlambat'),
  it: define('Da ieri', 'Scade oggi', 'Scade domani', 'In ritardo'),
  ja: define('昨日から', '今日が期日', '明日が期日', '期日超過'),
  ko: define('어제 남은 작업', '오늘 마감', '내일 마감', '기한 지남'),
  nl: define('Van gisteren', 'Vervaldatum vandaag', 'Vervaldatum morgen', 'Achterstallig'),
  no: define('Fra i går', 'Forfaller i dag', 'Forfaller i morgen', 'Forfalt'),
  pl: define('Z wczorajszego dnia', 'Termin dzisiaj', 'Termin jutro', 'Po terminie'),
  'pt-BR': define('De ontem', 'Vence hoje', 'Vence amanhã', 'Em atraso'),
  ro: define('De ieri', 'Scadentă astăzi', 'Scadentă mâine', 'Restantă'),
  ru: define('Со вчерашнего дня', 'Срок сегодня', 'Срок завтра', 'Просрочено'),
  sk: define('Zo včera', 'S termínom dnes', 'S termínom zajtra', 'Po termíne'),
  sv: define('Från i går', 'Förfaller i dag', 'Förfaller i morgon', 'Försenad'),
  th: define('จากเมื่อวาน', 'ครบกำหนดวันนี้', 'ครบกำหนดพรุ่งนี้', 'เลยกำหนด'),
  tr: define('Dünden kalan', 'Son tarihi bugün', 'Son tarihi yarın', 'Gecikmiş'),
  uk: define('З учорашнього дня', 'Термін сьогодні', 'Термін завтра', 'Прострочено'),
  'zh-CN': define('昨天留下的', '今天到期', '明天到期', '已逾期'),
  'zh-TW': define('昨天留下的', '今天到期', '明天到期', '已逾期'),
};

export interface SuggestionCauses extends Omit<CauseTexts, 'getOverdue'> {
  /** Names the weekday, or the date if it was more than a week ago. */
  readonly getOverdue: (dueDate: TZDate, isRecent: boolean) => string;
}

/** Returns the reasons for suggestions in this language, or in English if the language isn't known. */
export function getSuggestionCauses(language: string): SuggestionCauses {
  // A plain lookup of a name like 'constructor' would return a member inherited from
  // `Object.prototype`.
  const texts = Object.hasOwn(TEXTS, language) ? TEXTS[language] : undefined;
  // An unknown language must not reach `toLocaleDateString`, which throws a RangeError for
  // malformed tags.
  const locale = texts ? language : 'en';
  const { getOverdue, ...causes } = texts ?? ENGLISH;
  return {
    ...causes,
    // `TZDate` formats in its own time zone. An overdue 4 May 2099 reads "Overdue since Monday" if
    // recent, otherwise "Overdue since May 4".
    getOverdue: (dueDate, isRecent) =>
      getOverdue(
        dueDate.toLocaleDateString(
          locale,
          isRecent ? { weekday: 'long' } : { month: 'short', day: 'numeric' },
        ),
      ),
  };
}
