import { isEqual, omitBy } from 'es-toolkit';
import { useState } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { FormStatus } from '../../../../../model/enums/FormStatus';
import type { BoardForm, BoardFormConfig } from '../../../../data/forms/BoardForm';
import { createBoardForm, keepLaterEdits } from '../../../../data/forms/boardFormChanges';
import { isFormConflict, useBoardForms } from '../../../../data/forms/useBoardForms';
import { useSyncSectionsByBoard } from '../../../../data/sections/useSyncSectionsByBoard';
import { useKeptState } from '../../../../data/settings/useKeptState';

type ConfigChanges = { readonly [Key in keyof BoardFormConfig]?: BoardFormConfig[Key] | undefined };

function changeConfig(form: BoardForm, changes: ConfigChanges): BoardForm {
  const config = omitBy({ ...form.config, ...changes }, (value) => value === undefined);
  return { ...form, config: config as BoardFormConfig };
}

interface FormState {
  readonly draft: BoardForm;
  /** The latest version that the user has seen. Undefined for a new form. */
  readonly base: BoardForm | undefined;
}

/** The edited copy of a form. Nothing reaches the service before `save`. Without a `formId`, it is a new form. */
export function useBoardFormDraft(boardId: string, formId: string | undefined) {
  const { formatMessage } = useI18n();
  const sections = useSyncSectionsByBoard(boardId);
  const { forms, save, togglePublish, remove, forget } = useBoardForms(boardId);
  const [blank] = useState(() =>
    createBoardForm({
      boardId,
      targetSectionId: sections[0]?.id ?? '',
      nameAlias: formatMessage('BoardFormEditor.form.nameFieldAliasPlaceholder'),
      createId: () => crypto.randomUUID(),
    }),
  );
  const stored = forms.find(({ id }) => id === formId);
  const isNotStored = (form: BoardForm) => !isEqual(form, stored ?? blank);
  const [{ draft, base }, setState] = useKeptState<FormState>(
    `form ${formId ?? boardId}`,
    { draft: stored ?? blank, base: stored },
    { isChanged: (state) => isNotStored(state.draft), boardId },
  );
  const setDraft = (change: (current: BoardForm) => BoardForm, seen?: BoardForm) =>
    setState((current) => ({ draft: change(current.draft), base: seen ?? current.base }));

  const send = async (request: (form: BoardForm) => Promise<BoardForm>): Promise<BoardForm> => {
    const saved = await request(draft).catch((error) => {
      if (isFormConflict(error))
        setDraft((current) => keepLaterEdits(error.merged, draft, current), error.current);
      throw error;
    });
    // An upload may have finished while the request was running.
    setDraft((current) => keepLaterEdits(saved, draft, current), saved);
    return saved;
  };
  return {
    draft,
    isStored: stored !== undefined,
    isChanged: isNotStored(draft),
    rename: (name: string) => setDraft((current) => ({ ...current, name })),
    /** Removes a setting whose new value is undefined. */
    change: (changes: ConfigChanges) => setDraft((current) => changeConfig(current, changes)),
    save: () => send((form) => save(form, base)),
    togglePublish: () => send(togglePublish),
    remove: () => remove(draft.id),
    /** Turns the draft of a form that another member has deleted into a new form. */
    restart: () => {
      forget(draft.id);
      setState(({ draft: { revision, ...content } }) => ({
        draft: { ...content, id: crypto.randomUUID(), status: FormStatus.DRAFT },
        base: undefined,
      }));
    },
  };
}

export type BoardFormDraft = ReturnType<typeof useBoardFormDraft>;
