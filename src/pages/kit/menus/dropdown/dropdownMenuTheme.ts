import { classNames } from '../../utils/classNames';

/**
 * "modern" shows a check mark on the selected item instead of bold text. "condensed" removes the padding
 * around the items, and "reverse" moves the check mark to the end.
 */
export type DropdownMenuTheme =
  'default' | 'modern' | 'modern-condensed' | 'modern-condensed-reverse' | 'plain' | 'fat-light';

export function getMenuClassName(theme: DropdownMenuTheme, className: string | undefined): string {
  return classNames(
    'DropdownMenu',
    className,
    theme.startsWith('modern') && 'DropdownMenu--themeModern',
    theme.startsWith('modern-condensed') && 'DropdownMenu--themeCondensed',
    theme === 'modern-condensed-reverse' && 'DropdownMenu--themeCondensedReverse',
    theme === 'plain' && 'DropdownMenu--themePlain',
    theme === 'fat-light' && 'DropdownMenu--themeFatLight',
  );
}
