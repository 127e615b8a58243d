/*
 * A button that switches one object's My Day membership and takes its label, icon and `data-added`
 * mark from the same flag, so they change together.
 */
import { useI18n } from '../../../i18n/useI18n';
import type { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntrySource } from '../../data/myDay/useMyDayEntryActions';
import { useMyDayToggle } from '../../data/myDay/useMyDayToggle';
import { IconButton } from '../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { MyDayIcon } from './MyDayIcon';
import './MyDayAddButton.css';

interface MyDayAddButtonProps {
  /** The ID of the task or card. */
  id: string;
  type: MyDayReferencedObjectType;
  source: MyDayEntrySource;
  onRemoveFromMyDay?: (() => void) | undefined;
}

/** The button in a pane's header that adds its task or card to My Day, or removes it. */
export function MyDayAddButton({ id, type, source, onRemoveFromMyDay }: MyDayAddButtonProps) {
  const { isInMyDay, toggle } = useMyDayToggle([id], type, source);
  const text = useI18n().formatMessage(
    isInMyDay ? 'TaskEditPaneHeader.remove-from-my-day' : 'TaskEditPaneHeader.add-to-my-day',
  );
  const handleClick = () => {
    // Without this, the second click of a double click could undo what the first one did.
    ignoreDoubleClick();
    toggle();
    // `isInMyDay` belongs to the render in which this handler was made, so it still tells the
    // state before `toggle()`. True means that this click asked for a removal, and only then is
    // the callback called.
    if (isInMyDay) onRemoveFromMyDay?.();
  };
  return (
    <TooltipSmallInfo text={text}>
      <IconButton
        className="MyDayAddButton"
        data-added={isInMyDay || undefined}
        aria-label={text}
        onClick={handleClick}
      >
        <MyDayIcon isLit={isInMyDay} />
      </IconButton>
    </TooltipSmallInfo>
  );
}
