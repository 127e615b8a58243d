import { Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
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
  children: ReactNode;
}

/** The tile of an archived card or section. */
export function ArchiveItem({ actions, isProcessing, children }: ArchiveItemProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: !isProcessing });
  return (
    <>
      <div {...menu.rootProps} className="ArchiveItem" aria-busy={isProcessing}>
        <div className="ArchiveItem__content">{children}</div>
        <div className="ArchiveItem__end">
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
