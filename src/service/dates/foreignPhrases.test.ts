/*
 * Checks which dates are found in short titles of many languages, against a clock fixed in New
 * York. Square brackets in a title mark the words that must be found; they are cut out before the
 * text is parsed, and the words between them become the expected match. A helper turns the results
 * into pairs of matched words and start time, which are compared as a whole list, so a surplus or
 * split match fails as well as a missing one. The first tables pin full values, the order of day
 * and month and the effect of the current hour, the long one covers phrases by language, and the
 * last two expect an empty list.
 */
import { TZDate } from '@date-fns/tz';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { findDates } from './findDates';

// Puts TZ back after each test, so that a zone set by the first table can't leak into the later
// ones.
afterEach(() => void vi.unstubAllEnvs());

/**
 * Runs the search at a given time on the fixed day and returns a pair of words and value for each
 * result. The time defaults to 10:20 and the order to day first. The clock also has 30 seconds,
 * which must not reach a value: only ":00" is shortened below, so "T12:20:00-05:00" becomes "
 * 12:20-05:00", while "T12:20:30-05:00" would stay as it is and fail the comparison. Because of
 * the change of clocks, values before 14 March end in -05:00 and those later in the month in
 * -04:00.
 */
function find(language: string, text: string, [hour, minute] = [10, 20], isMonthFirst = false) {
  // Wednesday, 10 March 2027. Daylight saving time starts on the 14th.
  const now = new TZDate(2027, 2, 10, hour, minute, 30, 'America/New_York');
  // Cutting the words out of the original text checks the start and end positions too. Of a range,
  // only the start is reported, so "von 15 bis 17 Uhr" gives 15:00, and its end is covered just by
  // the matched words.
  return findDates(text, language, { now, isMonthFirst }).map((item) => [
    text.slice(item.start, item.end),
    (item.type === 'value' ? item : item.from).value.replace(/T(\d\d:\d\d):00/, ' $1'),
  ]);
}

// The expected values are the same for both zones, since they must follow the zone of the given
// clock and not that of the process. Auckland makes a mix-up visible: when it is 10:20 on 10 March
// in New York, it is already 04:20 on 11 March there, so "hoy" or "mañana" would land a day late.
describe.each(['UTC', 'Pacific/Auckland'])('with the service in %s', (zone) => {
  test.each([
    ['es', 'Cena [el viernes a las 15:00]', '2027-03-12 15:00-05:00'],
    ['es', 'Cena [a las 21:00]', '2027-03-10 21:00-05:00'],
    ['es', '[a las 11] llamar a Ana', '2027-03-10 11:00-05:00'],
    ['fr', 'Appeler [à 15]', '2027-03-10 15:00-05:00'],
    ['es', 'Pagar el alquiler [hoy]', '2027-03-10 12:00-05:00'],
    ['es', 'Llamar [mañana]', '2027-03-11 00:00-05:00'],
    ['es', 'Dentista [el miércoles]', '2027-03-17 00:00-04:00'],
    ['de', 'Kino [heute Abend]', '2027-03-10 18:00-05:00'],
    ['de', 'Kino [11.3. 19:30]', '2027-03-11 19:30-05:00'],
    ['de', 'Kino [am 11.3. um 19:30]', '2027-03-11 19:30-05:00'],
    ['de', 'Miete [am 1.4.]', '2027-04-01 00:00-04:00'],
    ['de', '[in 2 Stunden] anrufen', '2027-03-10 12:20-05:00'],
    ['de', 'Tee [von 15 bis 17 Uhr]', '2027-03-10 15:00-05:00'],
    ['fr', 'Réunion [lundi à 14h30]', '2027-03-15 14:30-04:00'],
    ['sv', 'Ring [imorgon]', '2027-03-11 00:00-05:00'],
    ['ja', '[明日の午後3時に]会議', '2027-03-11 15:00-05:00'],
    // English titles whose language was guessed wrongly.
    ['es', 'Dentist [tomorrow at 15:00]', '2027-03-11 15:00-05:00'],
    ['fr', 'Call Sam [tomorrow]', '2027-03-11 00:00-05:00'],
    ['lv', 'Milk [tomorrow]', '2027-03-11 00:00-05:00'],
  ])('parses the %s text %s as %s', (language, marked, value) => {
    // Has to come before the search, so that both the clock and the parsing run under this zone.
    vi.stubEnv('TZ', zone);
    // Takes what stands between the first "[" and the last "]", so a title can have one marked
    // phrase. Without brackets this is undefined, and the comparison fails.
    const words = /\[(.*)\]/.exec(marked)?.[1];
    // From "Cena [a las 21:00]", the text "Cena a las 21:00" is parsed and the one expected pair
    // starts with "a las 21:00".
    expect(find(language, marked.replace(/[[\]]/g, ''))).toEqual([[words, value]]);
  });
});

// The columns are the title, the date if the month comes first, and the date if the day does.
// "5/6" has no year, and both 6 May and 5 June are still ahead on 10 March, so both fall in 2027.
// In the last two rows 31 can't be a month, so both columns agree.
test.each([
  ['Miete [05.06.2027]', '2027-05-06', '2027-06-05'],
  ['Miete [05.06.27]', '2027-05-06', '2027-06-05'],
  ['Miete [05-06-2027]', '2027-05-06', '2027-06-05'],
  ['Miete [5/6]', '2027-05-06', '2027-06-05'],
  // Only one order is possible.
  ['Miete [31.12.2027]', '2027-12-31', '2027-12-31'],
  ['Miete [12/31/27]', '2027-12-31', '2027-12-31'],
])('%s is %s or %s, whatever language was guessed', (marked, monthFirst, dayFirst) => {
  const words = /\[(.*)\]/.exec(marked)?.[1];
  const text = marked.replace(/[[\]]/g, '');
  // The language must not sway the order: even in German, "05.06.2027" is 6 May when the month
  // comes first.
  for (const language of ['en', 'de', 'fr', 'hu', 'ja', 'lv']) {
    // The order of true and false here has to match the two expected entries below. The time is
    // the default one, passed only to reach the last parameter.
    const found = [true, false].map((isMonthFirst) => find(language, text, [10, 20], isMonthFirst));
    // All languages share one test, so the language is given as the message to show which one
    // failed. Only the date is compared, as the rest of the value varies: the offset is -04:00 in
    // June but -05:00 in December.
    expect(found, language).toEqual([
      [[words, expect.stringContaining(monthFirst)]],
      [[words, expect.stringContaining(dayFirst)]],
    ]);
  }
});

// The hour at which something is typed matters for a day that is today. At 14:00, midnight of 10
// March has passed, so "am 10. März" becomes 16:00, whereas the same day in 2028 keeps 00:00.
// Tomorrow stays at midnight even when typed in the evening.
test.each([
  ['am 10. März', 14, '2027-03-10 16:00-05:00'],
  ['am 10. März 2028', 14, '2028-03-10 00:00-05:00'],
  ['morgen Abend', 18, '2027-03-11 18:00-05:00'],
  ['morgen', 18, '2027-03-11 00:00-05:00'],
])('"%s" typed at %i:00 is %s', (text, hour, value) => {
  // The whole text is the phrase here, so it serves as both input and expected match.
  expect(find('de', text, [hour, 0])).toEqual([[text, value]]);
});

// Values leave out the year and the offset, and one without a time stands for midnight. Today is a
// Wednesday, so a plain Friday is 03-12 and the Friday of next week 03-19. Amounts of days or
// weeks are expected on the full hour, as in "in 3 Tagen" at 10:00, but amounts of hours keep the
// minutes, as in 12:20. A number after a weekday counts as its date only if they agree: "viernes
// 19" is 19 March, but 13 March is a Saturday, so "Vendredi 13 film" yields just the Friday.
test.each([
  ['de', 'Müll [am Montagmorgen] rausbringen', '03-15 09:00'],
  ['de', 'Treffen [um halb 6] mit Anna', '03-10 17:30'],
  ['de', 'Treffen [Fr 20 Uhr]', '03-12 20:00'],
  ['de', 'Miete [am 1.]', '04-01'],
  ['de', '[Nächste Woche] Urlaub planen', '03-15'],
  ['de', 'Anna [am Mittwoch, 17. März, um 15:30 Uhr] abholen', '03-17 15:30'],
  ['de', 'MÜLL [MORGEN UM 18 UHR]', '03-11 18:00'],
  ['de', 'Kino [in 3 Tagen]', '03-13 10:00'],
  ['fr', 'Appeler [après-demain]', '03-12'],
  ['fr', 'Dîner [ce soir]', '03-10 18:00'],
  ['fr', 'Appeler [lundi prochain à 9h] Paul', '03-15 09:00'],
  ['fr', 'Réunion [vendredi à 8 heures et demie]', '03-12 08:30'],
  ['fr', 'APPELER [APRES-DEMAIN]', '03-12'],
  ['es', 'Llamar [pasado mañana]', '03-12'],
  ['es', 'Llamar [mañana por la mañana]', '03-11 09:00'],
  ['es', 'Reunión [el viernes a las 5 y media] con Ana', '03-12 17:30'],
  ['es', '[El lunes] llamar a Ana', '03-15'],
  ['it', 'Cena [stasera alle 8]', '03-10 20:00'],
  ['it', 'Riunione [lunedi alle 15:30] con Anna', '03-15 15:30'],
  ['it', 'Pagare [il 1° aprile]', '04-01'],
  ['pt', 'Ligar [depois de amanhã]', '03-12'],
  ['pt', 'Ligar [na sexta]', '03-12'],
  ['pt', 'Reunião [sexta às 15h30]', '03-12 15:30'],
  ['nl', 'Bellen [overmorgen]', '03-12'],
  ['nl', 'Eten [vanavond om 7 uur]', '03-10 19:00'],
  ['nl', 'Vergadering [om half 9]', '03-10 20:30'],
  ['sv', 'Ring [i morgon kl. 18]', '03-11 18:00'],
  ['sv', 'Middag [ikväll]', '03-10 18:00'],
  ['da', 'Ring [i overmorgen]', '03-12'],
  ['da', 'Middag [i aften kl. 19]', '03-10 19:00'],
  ['no', 'Møte [på fredag kl. 15.30]', '03-12 15:30'],
  ['fi', 'Kokous [huomenna puoli yhdeksän]', '03-11 08:30'],
  ['fi', 'Soita [maanantaina] Annalle', '03-15'],
  ['fi', 'Soita [3 päivän päästä]', '03-13 10:00'],
  ['pl', 'Zadzwonić [w piątek o 18:30] do Anny', '03-12 18:30'],
  ['pl', 'Spotkanie [jutro wieczorem]', '03-11 18:00'],
  ['pl', 'Zapłacić [1 kwietnia]', '04-01'],
  ['cs', 'Schůzka [v pátek v 15:30] s Annou', '03-12 15:30'],
  ['cs', 'Zavolat [pozítří]', '03-12'],
  ['sk', 'Stretnutie [o 3 dni]', '03-13 10:00'],
  ['hu', 'Anyát felhívni [holnap 18-kor]', '03-11 18:00'],
  ['hu', 'Fizetni [április 1-jén]', '04-01'],
  ['ro', 'Ședință [vineri la ora 15:30]', '03-12 15:30'],
  ['ro', 'Sună [maine la 18:00]', '03-11 18:00'],
  ['tr', "[YARIN SAAT 18'DE] ANNEMİ ARA", '03-11 18:00'],
  ['tr', "[Cuma günü saat 15:30'da] toplantı", '03-12 15:30'],
  ['ru', 'Ужин [завтра в 7 вечера]', '03-11 19:00'],
  ['ru', 'Врач [через неделю]', '03-17 10:00'],
  ['ru', 'Встреча [15.03 в 18:00]', '03-15 18:00'],
  ['uk', "Подзвонити [в п'ятницю о 18:00]", '03-12 18:00'],
  ['ar', 'اجتماع [غداً الساعة 3 عصراً] مع أحمد', '03-11 15:00'],
  ['ar', 'موعد [بعد ساعتين]', '03-10 12:20'],
  ['he', 'פגישה [ביום שישי בשעה 15:30] עם דנה', '03-12 15:30'],
  ['he', 'פגישה [בעוד יומיים]', '03-12 10:00'],
  ['he', 'ארוחה [הערב ב-8]', '03-10 20:00'],
  ['ja', '[来週の月曜日午前10時半に]歯医者', '03-15 10:30'],
  ['ja', 'レポートを[明日までに]提出', '03-11'],
  ['ko', '[내일 오후 6시에] 엄마에게 전화', '03-11 18:00'],
  ['ko', '[금요일 오후 3시 30분] 회의', '03-12 15:30'],
  ['th', 'โทรหาแม่[พรุ่งนี้ 18:30 น.]', '03-11 18:30'],
  ['th', 'ประชุม[วันศุกร์หน้า]', '03-19'],
  ['vi', 'Họp [thứ sáu tuần sau]', '03-19'],
  ['vi', 'Trả tiền [ngày 3 tháng 5]', '05-03'],
  ['id', 'Rapat [besok pagi jam 9]', '03-11 09:00'],
  ['id', 'Rapat [minggu depan]', '03-15'],
  ['zh', '给妈妈打电话[明天晚上8点半]', '03-11 20:30'],
  ['zh', '[下週五下午3點]開會', '03-19 15:00'],
  ['fr', 'Piscine [vendredi 18h à 20h]', '03-12 18:00'],
  ['fr', 'Piscine [vendredi de 18h30 à 20h]', '03-12 18:30'],
  ['fr', 'Piscine [vendredi 18h-20h30]', '03-12 18:00'],
  ['de', 'Zahnarzt [Freitag 9 Uhr bis 11 Uhr]', '03-12 09:00'],
  ['de', 'Zahnarzt [Freitag zwischen 9 und 11 Uhr]', '03-12 09:00'],
  ['es', 'Cena [el viernes de 18h a 20h]', '03-12 18:00'],
  ['de', 'Zahnarzt [15 Uhr morgen]', '03-11 15:00'],
  ['de', 'Kino [morgen 20.15]', '03-11 20:15'],
  ['fr', 'Médecin [à 8h demain soir]', '03-11 20:00'],
  ['es', 'Médico [mañana a las 8 pm]', '03-11 20:00'],
  ['pl', 'Dentysta [w piątek od 9 do 11]', '03-12 09:00'],
  ['sv', 'Tandläkare [fredag kl 9-11]', '03-12 09:00'],
  ['de', 'Urlaub [vom 5. bis 7. April]', '04-05'],
  ['de', 'Urlaub [vom 5.4. bis 7.4.]', '04-05'],
  ['fr', 'Vacances [du 5 au 7 avril]', '04-05'],
  ['es', 'Viaje [lunes a miércoles]', '03-15'],
  // The date decides, and the weekday next to it belongs to it.
  ['de', 'Zahnarzt [Freitag, 19.03.2027]', '03-19'],
  ['de', 'Zahnarzt [Freitag, 20.03.2027]', '03-20'],
  ['de', '[Mi 17.3.] Sprechstunde', '03-17'],
  ['de', 'Zahnarzt [19.3. (Fr) um 9 Uhr]', '03-19 09:00'],
  ['fr', 'Dentiste [vendredi 19/03 à 10h]', '03-19 10:00'],
  ['fr', 'Garagiste [mar 16/03 8h30]', '03-16 08:30'],
  ['es', 'Dentista [viernes 19/3 a las 10]', '03-19 10:00'],
  ['it', 'Dentista [venerdì 19/3 ore 9]', '03-19 09:00'],
  ['nl', 'Tandarts [vrijdag 19/3]', '03-19'],
  ['nl', '[zo 21 mrt] brunch', '03-21'],
  ['ru', 'Врач [пятница 19.03 в 9:00]', '03-19 09:00'],
  ['ru', 'Врач [пятница 20.03 в 9:00]', '03-20 09:00'],
  ['hu', 'Orvos [március 19. péntek]', '03-19'],
  ['th', 'ประชุม[วันศุกร์ที่ 19 มีนาคม]', '03-19'],
  ['ja', '[3/19(金) 10時] 病院', '03-19 10:00'],
  ['ko', '[3월 19일 금요일 오전 10시] 회의', '03-19 10:00'],
  ['zh', '[周五3月19日]看医生', '03-19'],
  // The day of the month after its weekday, but not an hour or an amount.
  ['it', 'Dentista [venerdì 19 ore 9]', '03-19 09:00'],
  ['es', 'Siesta [1 a 2 de la tarde]', '03-10 13:00'],
  ['es', 'Dentista [viernes 19]', '03-19'],
  ['es', 'Dentista [mie 17 a las 10:30]', '03-17 10:30'],
  ['fr', 'Dentiste [vendredi 19 à 10h]', '03-19 10:00'],
  ['de', 'Zahnarzt [Freitag, den 19. um 9 Uhr]', '03-19 09:00'],
  ['fr', '[Vendredi] 13 film', '03-12'],
  ['fr', 'Dîner [vendredi 19 heures]', '03-12 19:00'],
  ['fr', '[Vendredi] 19 euros à Paul', '03-12'],
  ['de', '[Freitag] 19 Brötchen kaufen', '03-12'],
  ['de', 'Party [Freitag 19 bis 22 Uhr]', '03-12 19:00'],
  ['de', '[Freitag] Update auf 3.4', '03-12'],
  ['fr', 'Voir la mer [3 avril]', '04-03'],
  ['es', 'Dentista [mar 20 de abril]', '04-20'],
  // The weekday of the next week.
  ['de', '[Nächste Woche Donnerstag] Sitzung', '03-18'],
  ['de', 'Sitzung [Donnerstag nächste Woche]', '03-18'],
  ['nl', '[Volgende week dinsdag] overleg', '03-16'],
  ['de', 'Sitzung [nächste Woche Do um 10 Uhr]', '03-18 10:00'],
  ['pt', 'Jantar [semana que vem quinta]', '03-18'],
  ['fr', 'Réunion [jeudi de la semaine prochaine]', '03-18'],
  ['ro', 'Ședință [joi săptămâna viitoare]', '03-18'],
  ['id', 'Rapat [Kamis minggu depan]', '03-18'],
  ['es', 'Pagar la luz [el día 20]', '03-20'],
  ['pt', 'Pagar a luz [dia 20]', '03-20'],
  ['it', 'Pagare la luce [il giorno 20]', '03-20'],
  ['it', "Pranzo [tra un'ora]", '03-10 11:20'],
  ['pt', 'Reunião [seg 9h]', '03-15 09:00'],
  ['nl', 'Huisarts [20-3 om 9:00]', '03-20 09:00'],
  ['ru', 'Встреча [в чт в 15:00]', '03-11 15:00'],
  ['ja', '[20日までに]レポート提出', '03-20'],
  ['ja', '[週末に]掃除', '03-13'],
  ['zh', '[20号前]交报告', '03-20'],
  ['zh', '[周末]大扫除', '03-13'],
  ['zh', '[大后天]看医生', '03-13'],
])('parses the %s text %s as %s', (language, marked, value) => {
  const words = /\[(.*)\]/.exec(marked)?.[1];
  const found = find(language, marked.replace(/[[\]]/g, ''));
  // Cuts "2027-03-12 20:00-05:00" down to "03-12 20:00", and "2027-04-01 00:00-04:00" to "04-01".
  // A wrong year or offset therefore goes unnoticed in this table, and so does the difference
  // between a whole day and an explicit midnight.
  expect(found.map(([words, date]) => [words, date?.slice(5, 16).replace(' 00:00', '')])).toEqual([
    [words, value],
  ]);
});

// Each text has a day or a time that would be found on its own, so the words of repetition must
// suppress the entire result. Small differences decide: "El lunes" is a single Monday in the table
// above, while "los lunes" repeats. The last row is German text under another language code, where
// 18:30 must not be picked up either.
test.each([
  ['ar', 'اسق الورود كل يوم اثنين الساعة 6 مساء'],
  ['cs', 'Zalít růže každé pondělí v 18:00'],
  ['da', 'Yoga hver anden uge mandag kl. 18'],
  ['de', 'Jeden Montag um 18 Uhr Rosen gießen'],
  ['de', 'Alle zwei Wochen Müll um 8 Uhr'],
  ['de', 'Jeden 1. um 9 Uhr Miete'],
  ['de', 'Montags um 18 Uhr Yoga'],
  ['de', 'JEDEN MONTAG UND DONNERSTAG YOGA UM 18 UHR'],
  ['es', 'Regar las rosas todos los lunes a las 18'],
  ['es', 'Yoga los lunes a las 18:00'],
  ['fi', 'Jooga joka toinen viikko maanantaina klo 18'],
  ['fi', 'Jooga maanantaisin klo 18'],
  ['fr', 'Arroser les roses tous les lundis à 18h'],
  ['fr', 'Yoga le lundi à 18h'],
  ['he', 'להשקות ורדים כל יום שני ב-18:00'],
  ['hu', 'Rózsákat öntözni minden hétfőn 18-kor'],
  ['id', 'Siram mawar setiap Senin jam 18'],
  ['it', 'Annaffiare ogni lunedì alle 18'],
  ['ja', '毎週月曜日18時に水やり'],
  ['ko', '매주 월요일 오후 6시에 장미에 물 주기'],
  ['nl', 'Elke maandag om 18 uur rozen'],
  ['no', 'Yoga hver mandag kl 18'],
  ['pl', 'Podlewać róże w każdy poniedziałek o 18'],
  ['pl', 'Joga codziennie o 18'],
  ['pt', 'Regar toda segunda às 18h'],
  ['ro', 'Udă trandafirii în fiecare luni la 18'],
  ['ru', 'Поливать каждый понедельник в 18:00'],
  ['ru', 'Йога по понедельникам в 18:00'],
  ['sk', 'Poliať ruže každý pondelok o 18:00'],
  ['sv', 'Vattna varje måndag kl 18'],
  ['th', 'รดน้ำกุหลาบทุกวันจันทร์ 18:00 น.'],
  ['tr', "Her pazartesi 18:00'de gülleri sula"],
  ['uk', 'Поливати щопонеділка о 18:00'],
  ['vi', 'Tưới hoa mỗi thứ hai lúc 18 giờ'],
  ['zh', '每周一下午6点浇花'],
  ['lv', 'Jeden Montag 18:30 Sport'],
])('finds no single date in the repetition of the %s text "%s"', (language, text) => {
  // An empty list also rules out a leftover, such as "um 18 Uhr" being taken for today after
  // "Montags" was skipped.
  expect(find(language, text)).toEqual([]);
});

// Many of these are near misses of phrases accepted above, so loosening a rule tends to show up
// here. "Appeler à 15" has a time but "Acheter à 3 euros" an amount, and "tra un'ora" is 11:20 but
// "tra un'ora e mezza" must give nothing rather than be cut short to one hour.
test.each([
  ['es', 'Llamar a 3 clientes'],
  ['fr', 'Acheter à 3 euros'],
  ['pt', 'Ligar a 2 clientes'],
  ['es', 'Ir al mar'],
  ['de', 'Mach das so'],
  ['de', 'Aufräumen #montag /morgen'],
  ['de', 'Update auf 1.2'],
  ['de', 'Guten Morgen sagen'],
  ['de', 'Montagehalle putzen'],
  ['de', 'Montag-Meeting vorbereiten'],
  ['de', 'Preis um 5 Euro senken'],
  ['es', 'Ir por la mañana al mar'],
  ['fr', 'Travailler 2 h'],
  ['fr', 'Travailler 2h-3h'],
  ['fr', 'Appeler le 06 12 34 56 78'],
  ['fr', 'Lire chapitres 3 à 5'],
  ['de', 'Kapitel 3 bis 5'],
  ['de', 'Seiten von 9 bis 11 lesen'],
  ['de', 'Zwischen 2 und 3 Farben wählen'],
  ['fr', 'Payer 3,50 € à Paul'],
  ['pt', 'Na segunda tentativa ligar'],
  ['nl', 'Maandagmagazine lezen'],
  ['ru', 'Охрана окружающей среды'],
  ['ru', 'Обновить до 2.10'],
  ['he', 'לקנות כיסא שני'],
  ['tr', 'Pazar alışverişi'],
  ['ja', '明日香に電話'],
  ['ja', '日曜大工'],
  ['de', 'Auto bis Ende nächster Woche zum TÜV'],
  ['ja', '2時間勉強'],
  ['zh', '更新到2.10'],
  ['es', 'Limpiar la sala 20'],
  ['de', 'Raum 20 putzen'],
  ['nl', 'Uitslag 3-2 doorgeven'],
  ['pt', 'Ter 2 filhos'],
  ['ja', '3日に1回水やり'],
  ['zh', '住20号楼'],
  ['zh', '上周末总结'],
  ['fr', 'Voir Sam 13 rue de Paris'],
  ['it', "Pranzo tra un'ora e mezza"],
])('finds no date in the %s text "%s"', (language, text) => {
  // Runs with the day first, so "2.10" could be read as 2 October and "3-2" as 3 February; the
  // empty list shows that neither is taken for a date without a clearer sign.
  expect(find(language, text)).toEqual([]);
});
