import type { ReactNode } from 'react';
import { FormattedList } from '../../../../../i18n/FormattedList';
import { FormattedMessage } from '../../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useSyncSectionsByBoard } from '../../../../data/sections/useSyncSectionsByBoard';
import { EditConflictMessage } from '../../../../data/updates/EditConflictMessage';

/** The names of the settings whose values say nothing to the user. */
const SETTINGS: Readonly<Record<string, MessageId>> = {
  'config.expirationTime': 'BoardFormEditor.setting.expirationTime',
  'config.logoImage': 'BoardFormEditor.form.logoAlt',
  'config.heroImage': 'BoardFormEditor.form.addCoverImage',
};

interface FormConflictsProps {
  boardId: string;
  /** From an `EditConflictError`. */
  conflicts: ReadonlyMap<string, unknown>;
}

/** Says what another member has made of the parts of a form that the user was editing too. */
export function FormConflicts({ boardId, conflicts }: FormConflictsProps) {
  const sections = useSyncSectionsByBoard(boardId);
  const changes = [...conflicts].map(([path, value]): ReactNode => {
    const setting = SETTINGS[path];
    if (setting) return <FormattedMessage key={path} id={setting} />;
    const text = path === 'config.targetSectionId' ? sections.find(({ id }) => id === value)?.name : value;
    // The other member may have emptied a text.
    if (typeof text !== 'string' || !text)
      return <FormattedMessage key={path} id="BoardFormEditor.tabs.content" />;
    return (
      <bdi key={path} data-private="lipsum">
        “{text}”
      </bdi>
    );
  });
  const list = <FormattedList value={changes} type="conjunction" style="long" />;
  return <EditConflictMessage changes={list} />;
}
