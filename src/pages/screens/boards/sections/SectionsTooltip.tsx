/*
 * Holds a dialog with two tabs: the list of sections and a form for a new one. The form's submit,
 * its button, leaving and the switch to readonly all go through `create`, which empties the name
 * and returns to the list. The dialog stays open after that, so the new section can be seen there,
 * and closing it is up to the parent through `isVisible`.
 */
import { Plus } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { SECTION_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import { useSubmitOnLeave } from '../../../data/store/useSubmitOnLeave';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TextField } from '../../../kit/fields/TextField';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { CardMenu } from '../../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../../kit/menus/cardMenu/CardMenuTab';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { SectionRows } from './SectionRows';
import { useAddSection } from './useAddSection';
import './SectionsTooltip.css';

type Tab = 'list' | 'create';

interface SectionsTooltipProps {
  boardId: string;
  isVisible: boolean;
  readonly?: boolean | undefined;
  initialTab?: Tab | undefined;
  onClose: () => void;
}

/** A dialog that lists a board's sections to reorder, rename and archive them, and creates new ones. */
export function SectionsTooltip({
  boardId,
  isVisible,
  readonly = false,
  initialTab = 'list',
  onClose,
}: SectionsTooltipProps) {
  const { formatMessage } = useI18n();
  const addSection = useAddSection(boardId);
  // `useState` reads `initialTab` on the first render alone, so the block below applies it again
  // at each opening.
  const [tab, setTab] = useState(initialTab);
  // Going back to the list keeps the text, so it is still there when the form is opened again.
  const [name, setName] = useState('');
  const trimmedName = name.trim();
  const [wasVisible, setWasVisible] = useState(isVisible);
  // Compares with the previous render to notice an opening. Setting state here makes React render
  // again before it shows anything, so the old tab doesn't flash up as it could with an effect.
  // Storing the new value ends the repetition.
  if (isVisible !== wasVisible) {
    setWasVisible(isVisible);
    // Closing leaves the tab and the text alone, so the content doesn't jump while the dialog
    // disappears. A name that wasn't submitted is dropped at the next opening.
    if (isVisible) {
      setTab(initialTab);
      setName('');
    }
  }

  // The form isn't re-rendered while it slides out, and a second Enter must not see the old name.
  const create = useStableCallback(() => {
    // The callers don't all check the name first, so this line makes an empty one harmless.
    if (!trimmedName) return;
    addSection(trimmedName);
    // Also guards against a double submit: the next call finds no name and stops.
    setName('');
    setTab('list');
  });
  useSubmitOnLeave(() => {
    // A closed dialog may still hold a name, because closing doesn't clear it. Without the check
    // for `isVisible`, leaving the board would create a section the user had given up.
    if (isVisible && tab === 'create') create();
  });
  // Viewers only see the list. The service returns the name in a notification.
  useEffect(() => {
    // Runs on mounting too, when the name is still empty and nothing happens. It matters when
    // editing rights are lost while a name is being typed.
    if (readonly) create();
  }, [readonly, create]);
  // `readonly` overrides the tab without changing it, so the form can't show for viewers even if
  // `tab` is 'create'.
  return (
    <BackdropModal isVisible={isVisible} onClose={onClose}>
      <div className="SectionsTooltip">
        <CardMenu active={readonly ? 'list' : tab}>
          <CardMenuTab label="list">
            <CardMenuHeaderTab
              title={formatMessage('_.sections')}
              accessory={
                <IconButton
                  aria-label={formatMessage('AddSection.title')}
                  disabled={readonly}
                  onClick={() => setTab('create')}
                >
                  <Plus aria-hidden />
                </IconButton>
              }
            />
            <CardMenuBodyTab render={() => <SectionRows boardId={boardId} readonly={readonly} />} />
            <CardMenuButtonsBarFooterTab
              options={['close']}
              renderButton={() => formatMessage('_.buttons.close')}
              onClick={onClose}
            />
          </CardMenuTab>
          <CardMenuTab label="create">
            <CardMenuHeaderTab
              type="BACK"
              title={formatMessage('AddSection.title')}
              onClick={() => setTab('list')}
            />
            <CardMenuBodyTab
              render={() => (
                <form
                  className="SectionsTooltip__form"
                  onSubmit={(event) => {
                    // The browser would otherwise submit the form itself and reload the page.
                    event.preventDefault();
                    create();
                  }}
                >
                  <TextField
                    autoFocus
                    aria-label={formatMessage('_.sections.sectionName')}
                    placeholder={formatMessage('_.sections.sectionName')}
                    maxLength={SECTION_NAME_MAX_LENGTH}
                    value={name}
                    onChange={setName}
                  />
                </form>
              )}
            />
            <CardMenuButtonsBarFooterTab
              options={['create']}
              disabledOptions={trimmedName ? [] : ['create']}
              renderButton={() => formatMessage('_.buttons.create')}
              onClick={create}
            />
          </CardMenuTab>
        </CardMenu>
      </div>
    </BackdropModal>
  );
}
