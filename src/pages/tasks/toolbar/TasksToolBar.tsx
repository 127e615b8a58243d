/*
 * Lays out the title and two menu buttons, with the menus themselves and an optional button for
 * completed tasks after them. The parent supplies the menus' contents and the actions; this
 * component holds the state of the two menus. The measured size of the toolbar decides whether the
 * sorting button shows its text.
 */
import { Archive, ArrowDownWideNarrow, Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { BareButton } from '../../kit/hooks/BareButton';
import { getButtonLook } from '../../kit/menus/buttonLook';
import { FloatingToolbarButton } from '../../kit/menus/FloatingToolbarButton';
import { TooltipSmallInfo } from '../../kit/overlays/TooltipSmallInfo';
import { useContextMenu } from '../../kit/overlays/useContextMenu';
import { TasksToolBarTitle } from './TasksToolBarTitle';
import { useObserveToolbarSize } from './useObserveToolbarSize';
import './TasksToolBar.css';

interface TasksToolBarProps {
  title: string;
  /**
   * Batch mode makes the title read-only too, whatever this says.
   */
  isTitleReadonly: boolean;
  updateTitle?: ((title: string, isLeaving: boolean) => void) | undefined;
  /** Of the shown label. */
  color?: string | null | undefined;
  /**
   * While true, the title can't be edited and both menu buttons are disabled. The button for
   * completed tasks is not affected: it depends on `onClearCompleted` alone.
   */
  isBatchMode: boolean;
  isList: boolean;
  /** Grouping and layout. */
  sorting: ReactNode;
  /** Items of the second menu; `close` closes it. */
  renderMoreOptions: (close: () => void) => ReactNode;
  /** None while nothing is completed. */
  onClearCompleted?: (() => void) | undefined;
}

/** The head of a task view: its name and its tools. */
export function TasksToolBar({
  title,
  isTitleReadonly,
  updateTitle,
  color,
  isBatchMode,
  isList,
  sorting,
  renderMoreOptions,
  onClearCompleted,
}: TasksToolBarProps) {
  const { formatMessage } = useI18n();
  // Both refs must stay attached, to the content and to the title, since the hook gets its
  // elements through them. `buttonsTheme` adds the text to the sorting button only when it is
  // 'label'. Otherwise the icon stands alone, and the tooltip and `aria-label` still name it.
  const { contentRef, titleRef, buttonsTheme } = useObserveToolbarSize({ isList });
  // Each button has a menu state of its own, which also feeds its `aria-expanded`. The menus are
  // rendered outside the `nav`, next to the content.
  const sortingMenu = useContextMenu({ enabled: false });
  // `renderMoreOptions` is called on each render of the toolbar, whether this menu is open or not,
  // so it should be cheap and free of side effects. It gets `close` so that an item can shut the
  // menu after its action; `sorting` is a ready node and gets no such function.
  const moreMenu = useContextMenu({ enabled: false });
  return (
    <header className="TasksToolBar">
      <div ref={contentRef} className="TasksToolBar__content">
        <h1 className="TasksToolBar__title" style={color ? { color } : undefined}>
          <TasksToolBarTitle
            ref={titleRef}
            title={title}
            isReadonly={isTitleReadonly || isBatchMode}
            updateTitle={updateTitle}
          />
        </h1>
        <span className="TasksToolBar__separator" />
        <nav className="TasksToolBar__nav">
          <TooltipSmallInfo text={formatMessage('_.tasks.sorting.groupsView')} position="bottom">
            <BareButton
              className={`${getButtonLook('plain')} TasksToolBar__button`}
              aria-label={formatMessage('_.tasks.sorting.groupsView')}
              aria-expanded={sortingMenu.isOpen}
              disabled={isBatchMode}
              onClickNative={sortingMenu.open}
            >
              <ArrowDownWideNarrow aria-hidden />
              {buttonsTheme === 'label' && <FormattedMessage id="_.tasks.sorting.groupsView" />}
            </BareButton>
          </TooltipSmallInfo>
          <TooltipSmallInfo text={formatMessage('_.buttons.more-options')} position="bottom">
            <BareButton
              className={`${getButtonLook('plain')} TasksToolBar__button`}
              aria-label={formatMessage('_.buttons.more-options')}
              aria-expanded={moreMenu.isOpen}
              disabled={isBatchMode}
              onClickNative={moreMenu.open}
            >
              <Ellipsis aria-hidden />
            </BareButton>
          </TooltipSmallInfo>
        </nav>
      </div>
      {sortingMenu.renderMenu(sorting)}
      {moreMenu.renderMenu(renderMoreOptions(moreMenu.close))}
      {onClearCompleted && (
        <div className="TasksToolBar__resetButtonContainer">
          <FloatingToolbarButton onClick={onClearCompleted}>
            <Archive className="u-small-icon" aria-hidden />
            <FormattedMessage id="_.tasks.completeAll" />
          </FloatingToolbarButton>
        </div>
      )}
    </header>
  );
}
