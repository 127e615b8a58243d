import protobuf from 'protobufjs';

/** The version that this client reports at check-in and login. */
export const CHROME_VERSION = '63.0.3234.0';
export const MCS_VERSION = 41;

export enum McsTag {
  HeartbeatPing = 0,
  HeartbeatAck = 1,
  LoginRequest = 2,
  LoginResponse = 3,
  Close = 4,
  IqStanza = 7,
  DataMessageStanza = 8,
  StreamErrorStanza = 10,
}

/** The fields of Chromium's checkin.proto and mcs.proto that this client uses. Decoding skips all others. */
const { root } = protobuf.parse(`
  syntax = "proto2";

  message ChromeBuildProto {
    optional int32 platform = 1;
    optional string chrome_version = 2;
    optional int32 channel = 3;
  }
  message AndroidCheckinProto {
    optional int32 type = 12;
    optional ChromeBuildProto chrome_build = 13;
  }
  message AndroidCheckinRequest {
    optional int64 id = 2;
    required AndroidCheckinProto checkin = 4;
    optional fixed64 security_token = 13;
    optional int32 version = 14;
    optional int32 user_serial_number = 22;
  }
  message AndroidCheckinResponse {
    required bool stats_ok = 1;
    optional fixed64 android_id = 7;
    optional fixed64 security_token = 8;
  }

  message Setting {
    required string name = 1;
    required string value = 2;
  }
  message LoginRequest {
    required string id = 1;
    required string domain = 2;
    required string user = 3;
    required string resource = 4;
    required string auth_token = 5;
    optional string device_id = 6;
    repeated Setting setting = 8;
    repeated string received_persistent_id = 10;
    optional bool adaptive_heartbeat = 12;
    optional bool use_rmq2 = 14;
    optional int32 auth_service = 16;
    optional int32 network_type = 17;
  }
  message DataMessageStanza {
    required string from = 3;
    required string category = 5;
    optional string persistent_id = 9;
    optional int32 ttl = 17;
    optional bytes raw_data = 21;
  }
  message LoginResponse {}
  message HeartbeatPing {}
  message HeartbeatAck {}
  message Close {}
  message IqStanza {}
  message StreamErrorStanza {}
`);

type MessageType = keyof typeof McsTag | 'AndroidCheckinRequest' | 'AndroidCheckinResponse';

/** 64-bit numbers are given as decimal strings. */
export function encodeMessage(name: MessageType, message: object): Uint8Array {
  const type = root.lookupType(name);
  return type.encode(type.fromObject(message)).finish();
}

/** 64-bit numbers are returned as decimal strings. */
export function decodeMessage(name: MessageType, bytes: Uint8Array): object {
  const type = root.lookupType(name);
  return type.toObject(type.decode(bytes), { longs: String });
}

/** A frame is the tag, the message's length as a varint, and the message. */
export function encodeFrame(name: keyof typeof McsTag, message: object): Buffer {
  const delimited = protobuf.Writer.create().bytes(encodeMessage(name, message)).finish();
  return Buffer.concat([Buffer.of(McsTag[name]), delimited]);
}
