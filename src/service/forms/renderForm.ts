/*
 * Builds a static page from a form's config alone, without looking at the board. The card's name
 * and the layout entries go through the same template, one labelled input each. The html tag
 * escapes the texts that are inserted, so a form named "Order <b>" shows those characters instead
 * of starting bold text.
 */
import { html } from 'hono/html';
import type { Form } from './formRoutes';

/**
 * Fields that are missing here, including custom fields and tags, fall back to a text input.
 */
const INPUT_TYPES: Readonly<Record<string, string>> = { dueDate: 'date', startDate: 'date', files: 'file' };

/** Renders the form as a visitor sees it. Submitting is not supported: the forms website handles that. */
export function renderForm({ name, config }: Form) {
  // The name's config has neither a field nor a required flag, so both are added to give it the
  // shape of a layout entry.
  const questions = [{ ...config.nameField, field: 'name', required: true }, ...config.layout];
  return html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <title>${name}</title>
      <style>
        body {
          max-width: 36rem;
          margin: 2rem auto;
          padding: 0 1rem;
          font: 1rem/1.5 system-ui;
          color-scheme: light dark;
        }
        label {
          display: block;
          margin: 1rem 0;
        }
        input {
          display: block;
          width: 100%;
          box-sizing: border-box;
          padding: 0.5rem;
          font: inherit;
        }
      </style>
      <h1>${name}</h1>
      <p>${config.description}</p>
      ${questions.map(
        ({ alias, description, field, required, placeholder }) =>
          html`<label>
            ${alias}${required ? ' *' : ''}
            <small>${description ?? ''}</small>
            <input type="${INPUT_TYPES[field] ?? 'text'}" placeholder="${placeholder ?? ''}" />
          </label>`,
      )}
      <button type="button" disabled>Submit</button>
    </html>`;
}
