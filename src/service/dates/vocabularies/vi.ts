/*
 * Supplies the Vietnamese words for dates, times and repetitions, with weekdays and months
 * accepted as words or digits.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * Weekday numbers are one ahead of their place: "thứ 2" is Monday, the first entry. "Mai" alone is
 * tomorrow only after a part of the day, as in "sáng mai". "Ngày 5" is a day of the month, unless
 * a word follows, as in "ngày 5 tháng 3".
 */
export const vi: Vocabulary = {
  on: 'vào |cho |ngày |trước |đến |từ ',
  days: 'hôm qua, hôm nay, ngày mai|(?<=(?:sáng|trưa|chiều|tối) )mai, ngày kia|ngày mốt',
  weekdays:
    'thứ (?:hai|2), thứ (?:ba|3), thứ (?:tư|4), thứ (?:năm|5), thứ (?:sáu|6), thứ (?:bảy|7), chủ nhật',
  // Without accents, "tối thứ hai" begins with the same word, which means the evening there.
  next: 'tuần tới|tuần sau|tới(?! thứ | chủ nhật)|sau',
  weekend: 'cuối tuần(?: này)?',
  months:
    'tháng (?:1|một|giêng), tháng (?:2|hai), tháng (?:3|ba), tháng (?:4|tư), tháng (?:5|năm), tháng (?:6|sáu), tháng (?:7|bảy), tháng (?:8|tám), tháng (?:9|chín), tháng (?:10|mười), tháng 11, tháng 12',
  units: 'phút, giờ|tiếng, ngày, tuần, tháng, năm',
  spans: '# nữa, sau #, trong #',
  dayOfMonth: 'ngày #(?! \\p{L})',
  halfHour: 'nửa tiếng nữa',
  numbers: 'một, hai, ba, bốn, năm, sáu, bảy, tám, chín, mười, mười một, mười hai',
  at: 'lúc |vào lúc ',
  hour: ' ?(?:giờ|h)',
  isHourDuration: true,
  isTwelveHour: true,
  parts: 'sáng, trưa, chiều, tối, đêm',
  hasPartsFirst: true,
  fractionsAfter: { ' rưỡi': 30 },
  todayParts: 'sáng nay, trưa nay, chiều nay, tối nay, đêm nay',
  every: 'mỗi|hàng|hằng',
  everyUnits: 'sáng|tối',
  repeated: 'hàng ngày|hằng ngày',
};
