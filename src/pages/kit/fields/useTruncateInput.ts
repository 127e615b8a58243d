import { useContext } from 'react';
import { truncateText } from '../../../base/truncateText';
import { FieldNoticeContext } from './FieldNoticeContext';

/** Returns `truncateText` for what the user has typed or pasted. It tells them if something is missing. */
export function useTruncateInput(): typeof truncateText {
  const showNotice = useContext(FieldNoticeContext);
  return (text, maxLength) => {
    if (text.length > maxLength) showNotice({ type: 'cutOff', maxLength });
    return truncateText(text, maxLength);
  };
}
