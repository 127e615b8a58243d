/*
 * Supplies the Korean words and counters for dates, times and repetitions, with the lists in
 * calendar order.
 */
import type { Vocabulary } from '../Vocabulary';

/**
 * The lookahead in `hour` keeps "3시", a time, apart from "3시간", which is three hours. "내" means
 * next only before "년". "3시 반" is 3:30.
 */
export const ko: Vocabulary = {
  on: '이번 ?(?:주 )?|오는 ',
  days: '어제, 오늘, 내일, 모레|내일모레',
  weekdays: '월요일, 화요일, 수요일, 목요일, 금요일, 토요일, 일요일',
  shortWeekdays: '월, 화, 수, 목, 금, 토, 일',
  next: '다음 ?주|다음|내(?=년)',
  weekend: '주말',
  months: '1월, 2월, 3월, 4월, 5월, 6월, 7월, 8월, 9월, 10월, 11월, 12월',
  units: '분, 시간, 일, 주일?, 개월|달, 년',
  spans: '# ?(?:후|뒤), 일@ ?(?:후|뒤)',
  dayOfMonth: '#일(?=까지)',
  halfHour: '30분 ?(?:후|뒤)',
  numbers: '한, 두, 세, 네, 다섯, 여섯, 일곱, 여덟, 아홉, 열, 열한, 열두',
  isMonthFirst: true,
  isTwelveHour: true,
  dayMark: '일',
  hour: ' ?시(?!간)',
  minuteUnit: '분',
  parts: '오전|아침, 정오|점심, 오후|낮, 저녁, 밤',
  fractionsAfter: { ' ?반': 30 },
  after: '까지|에는|에|부터|의',
  every: '매|매주|매달|매월',
  repeated:
    '매일|매주|매달|매월|매년|격주|평일마다|평일|[월화수목금토일]요일마다|(?:\\d+|이|삼)(?:일|주|개월|년|시간)마다|아침마다|저녁마다|주말마다',
};
