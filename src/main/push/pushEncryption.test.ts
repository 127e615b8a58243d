/*
 * Checks `decryptMessage` against a published example, so that the result doesn't depend on keys
 * or messages made by this program.
 */
import { expect, test } from 'vitest';
import { decryptMessage } from './pushEncryption';

test('decrypts the example in section 5 of RFC 8291', () => {
  const message = Buffer.from(
    'DGv6ra1nlYgDCS1FRnbzlwAAEABBBP4z9KsN6nGRTbVYI_c7VJSPQTBtkgcy27ml' +
      'mlMoZIIgDll6e3vCYLocInmYWAmS6TlzAC8wEqKK6PBru3jl7A_yl95bQpu6cVPT' +
      'pK4Mqgkf1CXztLVBSt2Ks3oZwbuwXPXLWyouBWLVWGNWQexSgSxsj_Qulcy4a-fN',
    'base64url',
  );
  // The sender's public key and the salt travel in the message's header, so these two values
  // suffice.
  const keys = {
    privateKey: 'q1dXpw3UpT5VOmu_cf_v6ih07Aems3njxI-JWgLcM94',
    authSecret: 'BTBZMqHH6r4Tts7J_aSIgg',
  };
  expect(decryptMessage(message, keys)).toBe('When I grow up, I want to be a watermelon');
});
