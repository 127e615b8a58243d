import { expect, test } from 'vitest';
import { Parser } from './Parser';
import { McsTag } from './pushProtocol';

const LONG_ID = 'x'.repeat(125);
/** Written by hand, so that the test doesn't depend on the client's own schema. */
const STREAM = Buffer.from([
  ...[38, 3, 3, 0x0a, 1, 0x61], // version, login response
  ...[0, 0], // empty ping
  ...[8, 0x8c, 0x01], // a data message, whose size of 140 takes two bytes
  ...[0x1a, 1, 0x66, 0x2a, 1, 0x63, 0x4a, 125, ...Buffer.from(LONG_ID), 0x88, 0x01, 60, 0xaa, 0x01, 1, 7],
]);

test.each([STREAM.length, 1, 5])('reads the same messages from chunks of %i bytes', (size) => {
  const parser = new Parser();
  const messages = [];
  for (let start = 0; start < STREAM.length; start += size) {
    messages.push(...parser.read(STREAM.subarray(start, start + size)));
  }
  expect(messages).toEqual([
    { tag: McsTag.LoginResponse, object: {} },
    { tag: McsTag.HeartbeatPing, object: {} },
    {
      tag: McsTag.DataMessageStanza,
      object: { from: 'f', category: 'c', persistentId: LONG_ID, ttl: 60, rawData: Buffer.of(7) },
    },
  ]);
});

test.each([
  [[40, 0, 0], 'Got wrong version: 40'],
  [[41, 5, 0], 'Unknown tag'],
  [[41, 8, 0xff, 0xff, 0xff, 0xff, 0xff], 'too long'],
])('rejects the stream %j', (bytes, message) => {
  expect(() => [...new Parser().read(Buffer.from(bytes))]).toThrow(message);
});
