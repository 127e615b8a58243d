import type { ClipboardEvent } from 'react';

/** Returns the verification code in pasted text such as "Your code is 261119. It is valid for 10 minutes." */
export function findPastedCode({ clipboardData }: ClipboardEvent): string | undefined {
  return /(?<![\p{L}\d])\d{6}(?![\p{L}\d])/u.exec(clipboardData.getData('text/plain'))?.[0];
}
