/*
 * Renders the public form page from the form's texts and the questions that listQuestions has
 * left. The answer type of each question supplies the input, and this code wraps it with label,
 * hint and a hidden place for an error. The page's script gets what it needs through data
 * attributes: the submission ID, the size limit and the message for files that exceed it.
 */
import { html, raw } from 'hono/html';
import { renderPage } from '../content/renderPage';
import { getAnswerType, getHintId, type Question } from './answerTypes';
import type { Form } from './Form';
import { FORM_PAGE_SCRIPT } from './formPageScript';
import { FILES_LIMIT_TEXT, MAX_FILES_SIZE } from './readAnswers';

/**
 * Renders the page on which visitors answer a form. `submission` identifies the answers that this page will
 * send; a preview has none and can't be sent.
 */
export function renderFormPage(
  { name, config }: Form,
  questions: readonly Question[],
  submission: string | null,
) {
  const { heroImage, logoImage, description } = config;
  // A null submission disables the button and leaves out the script. The script is inserted raw
  // because escaping its quotes would break it, which is right just for a constant and not for a
  // form's texts. `novalidate` turns off the browser's own messages, so that problems can appear
  // in the paragraphs below the questions.
  return renderPage(
    name,
    html`${heroImage && html`<img class="cover" src="${heroImage}" alt="" />`}
      ${logoImage && html`<img class="logo" src="${logoImage}" alt="" />`}
      <h1>${name}</h1>
      ${description && html`<p dir="auto">${description}</p>`}
      ${submission && html`<noscript><p class="problem">Turn on JavaScript to answer this form.</p></noscript>`}
      <form
        method="post"
        novalidate
        data-submission="${submission ?? ''}"
        data-max-files-size="${MAX_FILES_SIZE}"
        data-files-limit="${FILES_LIMIT_TEXT}"
      >
        ${questions.map(renderQuestion)}
        <p class="problem" role="alert" hidden></p>
        <button ${submission === null ? 'disabled' : ''}>Submit</button>
      </form>
      <section class="done" tabindex="-1" hidden>
        <p dir="auto"></p>
        <a href="">Send another answer</a>
      </section>
      ${submission && html`<script>${raw(FORM_PAGE_SCRIPT)}</script>`}`,
  );
}

/**
 * The ID in data-question is the key under which readAnswers reports errors, so a message can be
 * matched to its question.
 */
function renderQuestion(question: Question) {
  const { id, label, description, isRequired, type } = question;
  // A group has several inputs and is named by a legend. Otherwise the label points to the
  // question's ID, so the rendered input must carry that ID.
  const { isGroup, render } = getAnswerType(question);
  // The label is isolated with bdi, so that text written from right to left doesn't move the star.
  const title = html`<bdi>${label}</bdi>${isRequired ? html` <i aria-hidden="true">*</i>` : ''}`;
  const hint = html`<small id="${getHintId(question)}" dir="auto">${description}</small>`;
  const error = html`<p class="problem" role="alert" hidden></p>`;
  return isGroup
    ? html`<fieldset data-question="${id}" ${isRequired ? 'data-required' : ''}>
        <legend>${title}</legend>
        ${hint} ${render(question)} ${error}
      </fieldset>`
    : html`<div data-question="${id}" data-type="${type}">
        <label for="${id}">${title}</label>
        ${hint} ${render(question)} ${error}
      </div>`;
}
