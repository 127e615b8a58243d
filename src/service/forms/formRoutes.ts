import { html } from 'hono/html';
import { z } from 'zod';
import { requireBoard } from '../boards/access';
import { forbidden, notFound } from '../http/ServiceError';
import { FormStatus } from '../kinds/enums';
import { id } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import type { RecordChanges } from '../storage/RecordChanges';
import { renderForm } from './renderForm';

const text = z.string();

const Form = z.looseObject({
  id,
  boardId: id,
  name: text,
  status: z.enum(FormStatus),
  config: z.looseObject({
    nameField: z.looseObject({ alias: text, description: text.default('') }),
    description: text.default(''),
    expirationTime: z.number().optional(),
    layout: z.array(z.looseObject({ field: text, alias: text, required: z.boolean() })),
  }),
});
export type Form = z.output<typeof Form>;

/** Routes for a board's public forms, which are meant for visitors without an account. */
export function addFormRoutes({ routes, database, records }: Service): void {
  const forms = new DocumentStore<Form>(database, 'form');

  routes.signedIn('GET', '/me/boards/forms', z.object({ boardId: id }), ({ boardId }, changes) =>
    forms.list(requireBoard(changes, boardId).key),
  );

  routes.signedIn('POST', '/me/boards/forms/save', Form, (form, changes) => {
    const board = requireBoard(changes, form.boardId, 'manage_forms');
    const existing = forms.find(form.id);
    if (existing && existing.owner !== board.key) throw forbidden();
    forms.save(board.key, form.id, form);
    return form;
  });

  function requireForm(changes: RecordChanges, formId: string): Form {
    const existing = forms.find(formId);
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
    return form;
  });

  routes.signedIn('POST', '/me/boards/forms/delete', z.object({ formId: id }), ({ formId }, changes) => {
    requireForm(changes, formId);
    forms.delete(formId);
  });

  const Page = z.object({ id: text, preview: text.optional() });
  routes.open('GET', '/forms/', Page, ({ id, preview }, context) => {
    const form = forms.find(id)?.data;
    const isOpen =
      form?.status === FormStatus.PUBLISHED && (form.config.expirationTime ?? Infinity) > records.clock.now();
    if (form && (preview || isOpen)) return context.html(renderForm(form));
    return context.html(html`<!doctype html><title>Velmo</title><p>This form is not open.</p>`, 404);
  });
}
