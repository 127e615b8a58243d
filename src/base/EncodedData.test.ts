import { expect, test } from 'vitest';
import { EncodedData } from './EncodedData';
import { decodePlainData } from './plainData';

test.each([
  ['ASCII', 'plain "text"\n'],
  ['a few other characters', 'a plain title – with a dash, and 🎉'],
  ['another script', '今天要做的事情：买菜、洗衣服、写报告'],
])('joined pieces are read as one value, with %s', (_, text) => {
  const lists = [[text, null], [], [new Set([text])]];
  const data = EncodedData.fromObject({
    [text]: EncodedData.fromLists(lists.map(EncodedData.of)),
    list: EncodedData.fromList([1, EncodedData.of(text), undefined]),
    none: EncodedData.fromList([]),
  });
  expect(decodePlainData(data.toText())).toEqual({
    [text]: lists.flat(),
    list: [1, text, undefined],
    none: [],
  });
});
