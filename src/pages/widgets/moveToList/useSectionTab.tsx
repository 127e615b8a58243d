import { type ReactElement, type ReactNode, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { PickerRows } from './PickerFrame';
import { PickerRow } from './PickerRow';

const FOOTER_OPTIONS = ['confirm'];

interface SectionTabOptions {
  title: ReactNode;
  boardId: string | null | undefined;
  /** Whether the confirmed choice is being carried out. */
  isBusy?: boolean | undefined;
  onBack: () => void;
  onConfirm: (section: SectionRecord) => void;
}

/**
 * Returns the page "sections" of a `PickerFrame`, on which the user chooses one of a board's sections and
 * confirms the choice. This is a hook because a `CardMenu` reads the props of the pages among its children.
 */
export function useSectionTab({
  title,
  boardId,
  isBusy = false,
  onBack,
  onConfirm,
}: SectionTabOptions): ReactElement {
  const { formatMessage } = useI18n();
  const [chosenId, setChosenId] = useState<string | null>(null);
  const sections = useSyncSectionsByBoard(boardId);
  // The chosen section may have been deleted meanwhile.
  const chosen = sections.find(({ id }) => id === chosenId);
  return (
    <CardMenuTab label="sections">
      <CardMenuHeaderTab
        type="BACK"
        title={title}
        disabled={isBusy}
        loading={isBusy}
        onClick={() => {
          setChosenId(null);
          onBack();
        }}
      />
      <CardMenuBodyTab
        render={() => (
          <PickerRows takesFocus>
            {sections.map(({ id, name }) => (
              <PickerRow
                key={id}
                name={name}
                selected={id === chosenId}
                disabled={isBusy}
                onClick={() => setChosenId(id)}
              />
            ))}
          </PickerRows>
        )}
      />
      <CardMenuButtonsBarFooterTab
        options={FOOTER_OPTIONS}
        disabledOptions={!chosen || isBusy ? FOOTER_OPTIONS : []}
        renderButton={() => formatMessage('_.buttons.confirm')}
        onClick={() => chosen && onConfirm(chosen)}
      />
    </CardMenuTab>
  );
}
