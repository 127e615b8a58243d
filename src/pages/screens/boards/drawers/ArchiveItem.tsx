import { Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME, hasIgnoreAncestor } from '../../../kit/utils/clickIgnore';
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
  /** Replaces the menu with a spinner. */
  isProcessing: boolean;
  onClick?: (() => void) | undefined;
  children: ReactNode;
}

/** The tile of an archived card or section. */
export function ArchiveItem({ actions, isProcessing, onClick, children }: ArchiveItemProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: !isProcessing });
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the tile only enlarges the title button. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard. */}
      <div
        {...menu.rootProps}
        className={classNames('ArchiveItem', onClick && 'ArchiveItem--isClickable')}
        aria-busy={isProcessing}
        onClick={({ target }) => !hasIgnoreAncestor(target) && onClick?.()}
      >
        <div className="ArchiveItem__content">{children}</div>
        <div className={`ArchiveItem__end ${CARD_CLICK_IGNORE_CLASSNAME}`}>
          {isProcessing ? (
            <LoadingSpinnerIcon />
          ) : (
            <IconButton
              size="small"
              aria-label={formatMessage('_.buttons.more-options')}
              aria-expanded={menu.isOpen}
              onClickNative={menu.open}
            >
              <Ellipsis aria-hidden />
            </IconButton>
          )}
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
