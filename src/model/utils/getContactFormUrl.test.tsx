/*
 * Checks the parameter order, the encoding and the omitted type in the contact form URL.
 */
import { expect, test, vi } from 'vitest';
import { getContactFormUrl } from './getContactFormUrl';

test('prefills the contact form, with the type parameter directly after the platform', () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'https://api.example.com');
  const url = new URL(getContactFormUrl('Ada & Co', 'ada@example.com', 'bug'));
  // URLSearchParams writes a space as "+" and the ampersand as "%26", so the name stays one
  // parameter.
  expect(url.href).toContain(
    '/web/contact_form?platform=web&type=bug&fullname=Ada+%26+Co&email=ada%40example.com&browser=',
  );
  expect(url.searchParams.get('version')).toBe('5.0.115');
  expect(getContactFormUrl('Ada', 'ada@example.com')).toContain('?platform=web&fullname=Ada');
  vi.unstubAllEnvs();
});
