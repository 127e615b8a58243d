const ACCENTED = /[\u00C0-\u024F\u0622-\u0626\u1E00-\u1EFF]/g;
/** Letters that Unicode doesn't decompose, but that people type without their stroke or with a dot. */
const BASE_LETTERS: Readonly<Record<string, string>> = {
  ı: 'i',
  ł: 'l',
  Ł: 'L',
  ø: 'o',
  Ø: 'O',
  đ: 'd',
  Đ: 'D',
};

/** Removes the accents of Latin and Arabic letters. The text keeps its length, so that indexes stay valid. */
export function foldAccents(text: string): string {
  return text.replace(ACCENTED, (letter) => BASE_LETTERS[letter] ?? letter.normalize('NFD').charAt(0));
}
