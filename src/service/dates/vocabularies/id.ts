/*
 * Supplies the Indonesian words for dates, times and repetitions, in lists whose order gives each
 * entry its meaning.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * "Minggu" is both Sunday and a week, so it is in the weekdays, the units and the ambiguous
 * weekdays. "Setengah 9" is 8:30, half an hour before the named hour. The blank in `todayParts`
 * keeps "nanti malam" in fifth place, level with "malam" in `parts`.
 */
export const id: Vocabulary = {
  on: 'pada |untuk |hari |tanggal |tgl\\.? |sebelum |sampai |hingga |mulai ',
  days: 'kemarin, hari ini, besok|esok, lusa',
  weekdays: "senin, selasa, rabu, kamis, jumat|jum[’']at, sabtu, minggu",
  ambiguousWeekdays: 'minggu',
  next: 'depan',
  weekend: 'akhir pekan',
  months:
    'januari|jan, februari|feb, maret, april|apr, mei, juni, juli, agustus|agu, september|sep, oktober|okt, november|nov, desember|des',
  units: 'menit, jam, hari, minggu|pekan, bulan, tahun',
  spans: 'dalam #, # lagi',
  dayOfMonth: '(?:tanggal|tgl\\.?) #(?! \\p{L})',
  halfHour: 'setengah jam lagi',
  numbers: 'satu|se, dua, tiga, empat, lima, enam, tujuh, delapan, sembilan, sepuluh, sebelas, dua belas',
  at: 'jam |pukul ',
  isTwelveHour: true,
  parts: 'pagi, siang, sore, petang, malam',
  fractionsBefore: { 'setengah ': -30 },
  todayParts: 'nanti pagi, nanti siang, nanti sore, , nanti malam|malam ini',
  every: 'setiap|tiap|tiap-tiap',
  everyUnits: 'pagi|siang|sore|malam|akhir pekan|hari kerja',
  repeated: 'setiap hari|harian|mingguan|bulanan',
};
