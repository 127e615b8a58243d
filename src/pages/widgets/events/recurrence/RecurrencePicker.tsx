/*
 * Shows the current rule on a button and lets the user replace it in two ways: by a menu item,
 * which reports its rule at once, or by the editor, which reports when its footer is used. The
 * rule itself stays with the caller; only the open states of the menu and the editor are kept
 * here. The last menu item leads from the menu to the editor. While the rule is loading or
 * unreadable the button is disabled, so neither way can be started from it.
 */
import { isEqual } from 'es-toolkit';
import { Repeat } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import type { CalendarEventRecurrence } from '../../../data/calendar/recurrence/CalendarEventRecurrence';
import { createRecurrenceOptions } from '../../../data/calendar/recurrence/recurrenceOptions';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { FormButton } from '../form/FormButton';
import { EventRecurrenceModal } from './EventRecurrenceModal';
import { EventRecurrenceText } from './EventRecurrenceText';
import './RecurrencePicker.css';

interface RecurrencePickerProps {
  /**
   * Null means that the event doesn't repeat.
   */
  value: CalendarEventRecurrence | null;
  onChange: (recurrence: CalendarEventRecurrence | null) => void;
  /** The event's start, from which the offered rules are derived. */
  startDateTime: number;
  disabled?: boolean | undefined;
  /** Set while the rule of the event's series is being read. */
  loading?: boolean | undefined;
  /** Set if the event is repeated by a rule that can't be shown. It can't be changed, so that it isn't lost. */
  unreadable?: boolean | undefined;
}

/** A button that shows how an event repeats. It offers the common rules and an editor for all others. */
export function RecurrencePicker({
  value,
  onChange,
  startDateTime,
  disabled = false,
  loading = false,
  unreadable = false,
}: RecurrencePickerProps) {
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const button = useRef<HTMLButtonElement>(null);
  const [isEditorOpen, setIsEditorOpen] = useState(false);
  const menu = useContextMenu({ enabled: false, position: 'bottom-start' });
  // Shared by the button and the menu items, so that a rule reads the same in both.
  const renderText = (rule: CalendarEventRecurrence | null): ReactNode =>
    rule ? (
      <EventRecurrenceText startDateTime={startDateTime} recurrence={rule} />
    ) : (
      <FormattedMessage id="_.calendar.recurrence.none" />
    );

  // `unreadable` is checked before `value`, because `renderText` would describe a null value as an
  // event that doesn't repeat.
  const text = unreadable ? <FormattedMessage id="_.calendar.recurrence.unreadable" /> : renderText(value);

  const renderItems = () => {
    // Rules are compared by content, since `value` needn't be the same object as the option that
    // equals it. With three options and a fourth, different rule as `value`, four items are listed
    // and the last one is selected. A null value takes the same path and is added only if the
    // options don't contain it.
    const options = createRecurrenceOptions(startDateTime, isoWeekStartDay);
    // A rule of another kind is listed too, so that the menu always shows the current one.
    const listed = options.some((rule) => isEqual(rule, value)) ? options : [...options, value];
    // The JSON text of a rule serves as its key, and null gives the key "null", so the item for no
    // repetition needs no special case.
    return (
      <>
        {listed.map((rule) => (
          <DropdownMenu.Item
            key={JSON.stringify(rule)}
            selected={isEqual(rule, value)}
            onClick={() => {
              // Picking the item that is already selected also ends in `onChange`, with an equal
              // rule.
              menu.close();
              onChange(rule);
            }}
          >
            {renderText(rule)}
          </DropdownMenu.Item>
        ))}
        <DropdownMenu.Item
          withDivider
          onClick={() => {
            // The editor is tied to the button through `fromRef`, not to this item, which goes
            // away with the menu.
            menu.close();
            setIsEditorOpen(true);
          }}
        >
          <FormattedMessage id="_.calendar.recurrence.custom" />
          ...
        </DropdownMenu.Item>
      </>
    );
  };

  // Used by the backdrop as well as by the editor. It reports no rule, so leaving through the
  // backdrop keeps `value` as it was.
  const close = () => setIsEditorOpen(false);
  // The tooltip repeats the button's text, but not while the menu is open, while the rule is
  // loading, or for an event without a rule. The menu items are built only while the menu is open,
  // from the start time of that render.
  return (
    <>
      <TooltipSmallInfo
        as="span"
        className="RecurrencePicker"
        delay={150}
        isActive={!menu.isOpen}
        text={!loading && (value || unreadable) && text}
      >
        <FormButton
          ref={button}
          icon={loading ? <LoadingSpinnerIcon /> : <Repeat className="u-small-icon" aria-hidden />}
          disabled={disabled || loading || unreadable}
          aria-expanded={menu.isOpen}
          aria-busy={loading || undefined}
          onClickNative={menu.open}
        >
          {loading ? <FormattedMessage id="_.text.loading" /> : text}
        </FormButton>
      </TooltipSmallInfo>
      {menu.renderMenu(menu.isOpen && renderItems())}
      <BackdropModal isVisible={isEditorOpen} fromRef={button} preventPointerDown onClose={close}>
        <EventRecurrenceModal
          startDateTime={startDateTime}
          recurrence={value}
          onChange={onChange}
          onClose={close}
        />
      </BackdropModal>
    </>
  );
}
