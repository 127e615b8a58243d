/*
 * Connects an icon button to a context menu: a click opens the menu, and `aria-expanded` reports
 * whether it is open.
 */
import { Ellipsis } from 'lucide-react';
import type { ComponentProps } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../buttons/IconButton';
import type { useContextMenu } from './useContextMenu';

interface MoreButtonProps extends Omit<ComponentProps<typeof IconButton>, 'aria-label' | 'children'> {
  /**
   * Only these two members are needed, so a caller can pass any object that has them.
   */
  menu: Pick<ReturnType<typeof useContextMenu>, 'isOpen' | 'open'>;
}

/** The button with three dots that opens a menu. */
export function MoreButton({ menu, ...buttonProps }: MoreButtonProps) {
  const { formatMessage } = useI18n();
  // The caller's props come last, so an `onClickNative` among them replaces `menu.open` instead of
  // running as well.
  return (
    <IconButton
      aria-label={formatMessage('_.buttons.more-options')}
      aria-expanded={menu.isOpen}
      onClickNative={menu.open}
      {...buttonProps}
    >
      <Ellipsis aria-hidden />
    </IconButton>
  );
}
