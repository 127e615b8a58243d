/*
 * Translates between protobuf bytes and plain objects for check-in and for the frames of the push
 * connection. The schema is parsed once on import, and each function looks up its type there by
 * name. Logins arrive in pieces, so `decodeLogin` is called again with all bytes received so far
 * until it returns a result.
 */
import protobuf from 'protobufjs';

/** The fields of Chromium's checkin.proto and mcs.proto that the stand-in reads or writes. */
const { root } = protobuf.parse(`
  syntax = "proto2";

  message AndroidCheckinRequest {
    optional int64 id = 2;
    optional fixed64 security_token = 13;
  }
  message AndroidCheckinResponse {
    required bool stats_ok = 1;
    optional fixed64 android_id = 7;
    optional fixed64 security_token = 8;
  }
  message LoginRequest {
    required string user = 3;
    required string auth_token = 5;
    repeated string received_persistent_id = 10;
  }
  message LoginResponse {
    required string id = 1;
  }
  message DataMessageStanza {
    required string from = 3;
    required string category = 5;
    optional string persistent_id = 9;
    optional int32 ttl = 17;
    optional bytes raw_data = 21;
  }
`);

const FRAME_TAGS = { LoginRequest: 2, LoginResponse: 3, DataMessageStanza: 8 } as const;
/** The version byte and the tag come before a login's length. */
const LOGIN_HEADER_LENGTH = 2;

export interface Login {
  readonly user: string;
  readonly authToken: string;
  readonly receivedPersistentId: readonly string[];
}

export function decodeCheckIn(bytes: Uint8Array): { id?: string; securityToken?: string } {
  const type = root.lookupType('AndroidCheckinRequest');
  // 64-bit values become decimal strings, because a JavaScript number would round large ones.
  // Absent fields stay undefined.
  return type.toObject(type.decode(bytes), { longs: String });
}

export function encodeCheckInResponse(device: { androidId: string; securityToken: string }): Uint8Array {
  const type = root.lookupType('AndroidCheckinResponse');
  // The parser turns names such as `android_id` into camel case, which is why the device's fields
  // fit the message as they are.
  return type.encode(type.fromObject({ statsOk: true, ...device })).finish();
}

/** Reads the first frame of a connection. Returns null while it is incomplete, and throws if it is invalid. */
export function decodeLogin(bytes: Buffer): Login | null {
  // The length is a varint, which ends at the first byte below 0x80. If the bytes from index 2 are
  // 172 and 2, the length is 300 and `sizeEnd` is 3.
  const sizeEnd = bytes.findIndex((byte, index) => index >= LOGIN_HEADER_LENGTH && byte < 0x80);
  if (sizeEnd < 0) return null;
  if (bytes[1] !== FRAME_TAGS.LoginRequest) throw new Error('The first frame is not a login');
  const reader = protobuf.Reader.create(bytes.subarray(LOGIN_HEADER_LENGTH));
  const size = reader.uint32();
  // In that example, 303 bytes are still too few and 304 are enough.
  if (bytes.length <= sizeEnd + size) return null;
  const type = root.lookupType('LoginRequest');
  return type.toObject(type.decode(reader, size), { arrays: true }) as Login;
}

export function encodeFrame(name: 'LoginResponse' | 'DataMessageStanza', message: object): Buffer {
  const type = root.lookupType(name);
  return Buffer.concat([
    Buffer.of(FRAME_TAGS[name]),
    type.encodeDelimited(type.fromObject(message)).finish(),
  ]);
}
