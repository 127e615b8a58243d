import { ChevronDown } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardViewType } from '../../../../model/enums/BoardViewType';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { CUSTOM_FIELDS_TOUR_SELECTORS } from '../../../widgets/customFields/tour/CUSTOM_FIELDS_TOUR_SELECTORS';
import { type BoardView, VIEW_TYPE_OPTIONS } from '../boardViews';

interface TasksToolBarViewTypePickerProps {
  view: BoardView;
  onViewTypeChange: (viewType: BoardViewType) => void;
  /** "icon" hides the view's name, for narrow toolbars. */
  theme: 'label' | 'icon';
}

/** Switches the board between kanban, table, calendar and timeline. */
export function TasksToolBarViewTypePicker({
  view,
  onViewTypeChange,
  theme,
}: TasksToolBarViewTypePickerProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  const title = formatMessage('_.tasks.sorting.groupsView');
  const name = formatMessage(view.name);
  return (
    <>
      <TooltipSmallInfo text={title} position="bottom" isActive={!menu.isOpen}>
        <BareButton
          className={`${getButtonLook('plain')} TasksToolBar__button`}
          aria-label={`${title}: ${name}`}
          aria-expanded={menu.isOpen}
          data-tour={CUSTOM_FIELDS_TOUR_SELECTORS.ViewSwitcher}
          onClickNative={(event) => {
            menu.open(event);
            // The chosen view then only has to render.
            for (const { module } of VIEW_TYPE_OPTIONS) void module.load();
          }}
        >
          <view.Icon aria-hidden />
          {theme === 'label' && name}
          <ChevronDown className="u-small-icon" aria-hidden />
        </BareButton>
      </TooltipSmallInfo>
      {menu.renderMenu(
        VIEW_TYPE_OPTIONS.map(({ viewType, name, Icon }) => (
          <DropdownMenuItem
            key={viewType}
            icon={<Icon aria-hidden />}
            selected={viewType === view.viewType}
            onClick={() => {
              menu.close();
              onViewTypeChange(viewType);
            }}
          >
            {formatMessage(name)}
          </DropdownMenuItem>
        )),
      )}
    </>
  );
}
