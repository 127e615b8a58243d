/** Joins the truthy class names: `classNames('Switch', isSmall && 'Switch--sizeSmall', className)`. */
export function classNames(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(' ');
}
