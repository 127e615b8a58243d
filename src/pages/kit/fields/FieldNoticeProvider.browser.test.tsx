/*
 * Checks that the user is told when a paste is cut off at `maxLength`. The text area sits inside
 * `FieldNoticeProvider`, and the notice is read from the element with the role `status`.
 */
import { cleanup, render } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { pasteText } from '../../../../test/pages/pasteText';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { DynamicTextArea } from './DynamicTextArea';
import { FieldNoticeProvider } from './FieldNoticeProvider';

afterEach(cleanup);

/**
 * `autoFocus` puts the caret after "Oak ", so the pasted text is added at the end.
 */
function Note() {
  const [text, setText] = useState('Oak ');
  return <DynamicTextArea autoFocus maxLength={10} value={text} onChange={setText} />;
}

// "Oak " takes 4 of the 10 characters. "boards" fills the other 6 exactly, which is not too long,
// while "boards and nails" has 16 and loses its last 10.
test.each([
  ['boards', 'Oak boards', false],
  ['boards and nails', 'Oak boards', true],
])('a pasted text that does not fit into the field is announced: %s', async (pasted, kept, isCutOff) => {
  render(
    <I18nProvider {...englishLocaleData}>
      <FieldNoticeProvider>
        <Note />
      </FieldNoticeProvider>
    </I18nProvider>,
  );
  await pasteText(pasted);
  await expect.element(page.getByRole('textbox')).toHaveValue(kept);
  const notice = isCutOff ? 'Too long, so the end was cut off. Maximum characters: 10' : '';
  await expect.element(page.getByRole('status')).toHaveTextContent(notice);
});
