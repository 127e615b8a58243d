import { atom, useAtom, useStore } from 'jotai';
import { atomFamily } from 'jotai-family';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { FormStatus } from '../../../model/enums/FormStatus';
import { captureException } from '../../../model/utils/captureException';
import { useServiceRequest } from '../rest/useServiceRequest';
import { EditConflictError, saveMerged } from '../updates/saveMerged';
import type { BoardForm } from './BoardForm';
import {
  fetchSyncHttpBoardFormCreateUpdate,
  fetchSyncHttpBoardFormDelete,
  fetchSyncHttpBoardForms,
  fetchSyncHttpBoardFormTogglePublish,
} from './formRequests';

interface BoardForms {
  readonly forms: readonly BoardForm[];
  /** False until the service's list has loaded, and after a failed attempt. */
  readonly isLoaded: boolean;
}

const NO_FORMS: BoardForms = { forms: [], isLoaded: false };

const boardFormsAtom = atomFamily((_boardId: string) => atom(NO_FORMS));

/** The forms of a board, which are not synced, and the requests that change them. */
export function useBoardForms(boardId: string) {
  const [{ forms, isLoaded }, setForms] = useAtom(boardFormsAtom(boardId));
  const pageState = useStore();
  const fetchForms = useServiceRequest(fetchSyncHttpBoardForms);
  const saveForm = useServiceRequest(fetchSyncHttpBoardFormCreateUpdate);
  const toggleForm = useServiceRequest(fetchSyncHttpBoardFormTogglePublish);
  const deleteForm = useServiceRequest(fetchSyncHttpBoardFormDelete);

  const reload = async () => {
    try {
      setForms({ forms: await fetchForms(boardId), isLoaded: true });
    } catch (error) {
      captureException(error);
      setForms((current) => ({ ...current, isLoaded: false }));
    }
  };
  const store = async (form: BoardForm) => {
    if (!isLoaded) await reload();
    setForms((current) => ({ ...current, forms: replaceForm(current.forms, form) }));
    return form;
  };
  const forget = (formId: string) =>
    setForms((current) => ({ ...current, forms: current.forms.filter(({ id }) => id !== formId) }));
  return {
    forms,
    isLoaded,
    /** Includes changes that have not been rendered yet. */
    hasForms: () => pageState.get(boardFormsAtom(boardId)).forms.length > 0,
    /** Loads the list again, because other members may have changed it. After a failure the old list stays. */
    load: reload,
    /** `base` is the latest version that the user has seen. */
    save: async (form: BoardForm, base = forms.find(({ id }) => id === form.id)) => {
      try {
        return await store(await saveMerged(base, form, saveForm, (current: BoardForm) => current));
      } catch (error) {
        if (isFormConflict(error)) await store(error.current);
        throw error;
      }
    },
    /** Publishes the form, or takes it off the web if it is published. */
    togglePublish: async ({ id, status }: BoardForm) =>
      store(await toggleForm(id, status === FormStatus.ACTIVE)),
    remove: async (formId: string) => {
      await deleteForm(formId);
      forget(formId);
    },
    /** Removes a form that another member has deleted from the list. */
    forget,
  };
}

export function isFormConflict(error: unknown): error is EditConflictError<BoardForm, BoardForm> {
  return error instanceof EditConflictError;
}

function replaceForm(forms: readonly BoardForm[], form: BoardForm): readonly BoardForm[] {
  const index = forms.findIndex(({ id }) => id === form.id);
  return index === -1 ? [...forms, form] : forms.with(index, form);
}

/** Returns the address at which anyone can answer the form while it is published. */
export function getBoardFormLink(formId: string): string {
  return `${serviceUrls.EXTERNAL_BOARD_APP_ORIGIN}/?id=${formId}`;
}
