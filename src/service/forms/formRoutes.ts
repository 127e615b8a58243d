import { randomUUID } from 'node:crypto';
import { html } from 'hono/html';
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { sendPage } from '../content/sendPage';
import { forbidden, gone, notFound } from '../http/ServiceError';
import { FormStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { type Edition, nextEdition } from '../storage/Edition';
import { LIVE, type RecordChanges } from '../storage/RecordChanges';
import { createSubmittedCard, findTargetSection } from './createSubmittedCard';
import { Form } from './Form';
import { listQuestions } from './listQuestions';
import { MAX_FILES_SIZE, readAnswers } from './readAnswers';
import { renderFormPage } from './renderFormPage';

/** The size in bytes that the texts of a submission can add to its files. */
const MAX_TEXTS_SIZE = 1024 * 1024;

const CLOSED = 'This form is closed and takes no more answers.';

/** Routes for a board's public forms, which visitors without an account fill in to create cards. */
export function addFormRoutes(service: Service): void {
  const { routes, database, records } = service;
  const forms = new DocumentStore<Form & Edition>(database, 'form');
  // Saving a form that another member has deleted would otherwise create it again.
  const deletedForms = new DocumentStore<object>(database, 'deletedForm');

  function findExisting(formId: string) {
    if (deletedForms.find(formId)) throw gone('form');
    return forms.find(formId);
  }

  routes.signedIn('GET', '/me/boards/forms', z.object({ boardId: id }), ({ boardId }, changes) =>
    forms.list(requireBoard(changes, boardId).key).map(toResponse),
  );

  routes.signedIn('POST', '/me/boards/forms/save', Form, (form, changes, caller) => {
    const board = requireBoard(changes, form.boardId, 'manage_forms');
    const existing = findExisting(form.id);
    if (existing && existing.owner !== board.key) throw forbidden();
    // Only `toggle_publish` changes the status, so that an outdated client can't publish a form again.
    const status = existing?.data.status ?? FormStatus.DRAFT;
    const edition = nextEdition(existing?.data, form.revision, caller, (current) => toResponse(current));
    const saved = { ...form, status, ...edition };
    forms.save(board.key, form.id, saved);
    return toResponse(saved);
  });

  function requireForm(changes: RecordChanges, formId: string): Form {
    const existing = findExisting(formId);
    if (!existing) throw notFound('form');
    requireBoard(changes, existing.data.boardId, 'manage_forms');
    return existing.data;
  }

  // `isActive` is the form's current state, not the requested one.
  const Toggle = z.object({ formId: id, isActive: z.boolean() });
  routes.signedIn('POST', '/me/boards/forms/toggle_publish', Toggle, ({ formId, isActive }, changes) => {
    const form: Form = {
      ...requireForm(changes, formId),
      status: isActive ? FormStatus.DRAFT : FormStatus.PUBLISHED,
    };
    forms.save(`board/${form.boardId}`, formId, form);
    return toResponse(form);
  });

  routes.signedIn('POST', '/me/boards/forms/delete', z.object({ formId: id }), ({ formId }, changes) => {
    // Another member may have deleted it, or the response to an earlier request was lost.
    if (!forms.find(formId)) return;
    const { boardId } = requireForm(changes, formId);
    forms.delete(formId);
    deletedForms.save(`board/${boardId}`, formId, {});
  });

  /** Returns the form if its board still exists and has a section for new cards. */
  function findForm(changes: RecordChanges, formId: string): Form | null {
    const form = forms.find(formId)?.data;
    if (!form || changes.find('board', form.boardId)?.state !== LIVE) return null;
    return findTargetSection(changes, form) ? form : null;
  }

  const isOpen = ({ status, config }: Form) =>
    status === FormStatus.PUBLISHED && (config.expirationTime ?? Infinity) > records.clock.now();

  const Page = z.object({ id: z.string(), preview: z.string().optional() });
  routes.open('GET', '/forms/', Page, ({ id, preview }, context) =>
    records.write(null, (changes) => {
      const form = findForm(changes, id);
      if (!form || !(preview || isOpen(form))) return sendPage(context, 404, 'Velmo', html`<p>${CLOSED}</p>`);
      const page = renderFormPage(form, listQuestions(changes, form), preview ? null : randomUUID());
      return context.html(page, 200, { 'Cache-Control': 'no-store' });
    }),
  );

  const Submitted = z.object({ id: z.string(), submission: id });
  routes.multipart('/forms/', Submitted, MAX_FILES_SIZE + MAX_TEXTS_SIZE, (query, entries, context) =>
    records.write(null, (changes) => {
      const form = findForm(changes, query.id);
      const section = form && findTargetSection(changes, form);
      if (!section || !isOpen(form)) return context.json({ message: CLOSED }, 404);
      const cardId = query.submission;
      // The page sends its answers again after a lost response.
      if (changes.find('card', cardId)?.scope !== section.scope) {
        const questions = listQuestions(changes, form);
        const answers = readAnswers(questions, entries, getLocale(context.req.header('Accept-Language')));
        if (Object.keys(answers.errors).length > 0) return context.json({ errors: answers.errors }, 400);
        createSubmittedCard(service, changes, form, section, { cardId, questions, answers });
      }
      return { message: form.config.confirmationMessage || 'Thank you. Your answers have been sent.' };
    }),
  );
}

/** Returns the first language of an `Accept-Language` header. */
function getLocale(header = ''): string {
  try {
    return Intl.getCanonicalLocales(header.split(/[,;]/, 1))[0] ?? 'en';
  } catch {
    // Programs other than browsers may send "*" or nothing.
    return 'en';
  }
}

function toResponse({ savedBy, editedRevision, ...form }: Form & Edition): object {
  return form;
}
