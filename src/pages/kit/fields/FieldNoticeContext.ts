import { createContext } from 'react';

export type FieldNotice =
  /** Another text has taken the place of the one that the user was typing. */
  | { readonly type: 'replaced' }
  /** The end of what the user typed or pasted is missing. */
  | { readonly type: 'cutOff'; readonly maxLength: number };

/** Shows a notice at the focused field. */
export const FieldNoticeContext = createContext<(notice: FieldNotice) => void>(() => {});
