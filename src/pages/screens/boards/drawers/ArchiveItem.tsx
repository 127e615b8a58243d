import { Ellipsis } from 'lucide-react';
import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME, hasIgnoreAncenster } from '../../../kit/utils/clickIgnore';
import './ArchiveItem.css';

export interface ArchiveAction {
  readonly text: string;
  readonly icon: ReactNode;
  readonly isAllowed: boolean;
  readonly run: () => void;
}

interface ArchiveItemProps {
  /** The items of the menu, which opens from a button or with a right-click. */
  actions: readonly ArchiveAction[];
  /** Shows a spinner instead of the menu. */
  isProcessing: boolean;
  onClick?: (() => void) | undefined;
  children: ReactNode;
}

/** The tile of an archived card or section. */
export function ArchiveItem({ actions, isProcessing, onClick, children }: ArchiveItemProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: !isProcessing });
  const content = useRef<HTMLDivElement>(null);
  useFocusSearchOnRemoval(content);
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the tile only enlarges the title button. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard. */}
      <div
        {...menu.rootProps}
        className={classNames('ArchiveItem', onClick && 'ArchiveItem--isClickable')}
        aria-busy={isProcessing}
        onClick={({ target }) => !hasIgnoreAncenster(target) && onClick?.()}
      >
        <div ref={content}>{children}</div>
        <div className={`ArchiveItem__end ${CARD_CLICK_IGNORE_CLASSNAME}`}>
          {/* The button stays while processing, because it has the focus. */}
          <IconButton
            size="small"
            aria-label={formatMessage('_.buttons.more-options')}
            aria-expanded={menu.isOpen}
            aria-disabled={isProcessing || undefined}
            onClickNative={isProcessing ? undefined : menu.open}
          >
            {isProcessing ? <LoadingSpinnerIcon /> : <Ellipsis aria-hidden />}
          </IconButton>
        </div>
      </div>
      {menu.renderMenu(
        actions.map(({ text, icon, isAllowed, run }) => (
          <DropdownMenuItem
            key={text}
            icon={icon}
            disabled={!isAllowed}
            isClickable
            onClick={() => {
              menu.close();
              run();
            }}
          >
            {text}
          </DropdownMenuItem>
        )),
      )}
    </>
  );
}

/** Keeps the focus in the drawer when the item that has it is restored or deleted. */
function useFocusSearchOnRemoval(content: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const item = content.current?.parentElement;
    return () => {
      if (!item?.contains(document.activeElement)) return;
      item.closest('aside')?.querySelector('input')?.focus({ preventScroll: true });
    };
  }, [content]);
}
