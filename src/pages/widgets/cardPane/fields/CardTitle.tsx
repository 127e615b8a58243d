/*
 * Renders the editable title of a card and connects it to saving, analytics and a keyboard
 * shortcut. Text typed in the field goes through `PaneTitle`, which gets the stored title, the
 * validity check and the callbacks as one `text` object. The shortcut works beside that path: it
 * reaches the input through a ref and just moves the focus. Props not named in the parameter list,
 * such as `autoFocus` and `isChecked`, are passed on to `PaneTitle` as they are.
 */
import { useMemo, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { isCardNameValid } from '../../../../model/cards/isCardNameValid';
import { CARD_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { DynamicTextAreaHandle } from '../../../kit/fields/DynamicTextArea';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { KeyboardShortcutsGlobal } from '../../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { GLOBAL_KEYBOARD_SHORTCUTS } from '../../../navigation/shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';
import { PaneTitle } from '../../paneFields/PaneTitle';
import type { PaneText } from '../../paneFields/usePaneText';

export interface CardTitleData {
  title: string;
  updateTime?: PaneText['updateTime'];
  /** Strikes the title through. */
  isChecked?: boolean | undefined;
  /** Called with a valid title after a pause in typing, on blur and when the pane closes. */
  setTitle?: PaneText['onCommit'] | undefined;
  /** Called for every key. */
  onChange?: ((text: string) => void) | undefined;
  /** Called on blur if the user typed. */
  onEdited?: (() => void) | undefined;
  onFirstClick?: (() => void) | undefined;
}

interface CardTitleProps extends CardTitleData {
  cardId: string;
  autoFocus: boolean;
  disabled: boolean;
}

export function CardTitle({
  cardId,
  title,
  updateTime,
  setTitle,
  onChange,
  onEdited,
  disabled,
  ...titleProps
}: CardTitleProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const field = useRef<DynamicTextAreaHandle>(null);
  const shortcut = useKeyboardShortcut(
    GLOBAL_KEYBOARD_SHORTCUTS.REGION_TASK_EDIT_TITLE,
    useStableCallback(() => {
      // Tracked before the checks below, so a press counts even if the title already has the
      // focus.
      analytics?.track('investigate_title_shortcut', { extra_str1: cardId });
      const input = field.current?.visibleInput;
      // Leaves the caret alone when the user is already in the title; going on would throw it to
      // the end in the middle of an edit. The ref may also be empty if no field is mounted.
      if (!input || input === document.activeElement) return;
      input.focus();
      // Equal start and end give a caret without a selection: for "Cup" both are 3, so typing
      // appends and doesn't replace the title.
      input.setSelectionRange(input.value.length, input.value.length);
    }),
  );
  // The shortcut list is memoized, so its identity changes only along with `shortcut` and not on
  // each render while typing.
  return (
    <>
      <KeyboardShortcutsGlobal shortcuts={useMemo(() => [shortcut], [shortcut])} />
      <PaneTitle
        {...titleProps}
        ref={field}
        size="large"
        readOnly={disabled}
        maxLength={CARD_TITLE_MAX_LENGTH}
        placeholder={formatMessage('_.tasks.add-task-name.placeholder')}
        text={{
          storedValue: title,
          isValid: isCardNameValid,
          updateTime,
          isEditable: !disabled,
          // The optional call makes a title without `setTitle` drop its commits quietly.
          onCommit: (text, outdatedTime) => setTitle?.(text, outdatedTime),
          onEdited,
          onChange(text) {
            // Titles are private, so only the length is sent.
            analytics?.track('investigate_title_change', { extra_str1: cardId, extra_double2: text.length });
            onChange?.(text);
          },
        }}
      />
    </>
  );
}
