/** Joins the classes that apply: `classNames('Switch', isSmall && 'Switch--sizeSmall', className)`. */
export function classNames(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(' ');
}
