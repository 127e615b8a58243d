/** Sends the answers without leaving the page, so that everything entered is still there after an error. */
export const FORM_PAGE_SCRIPT = `
const form = document.querySelector('form');
const done = document.querySelector('.done');
const button = form.querySelector('button');
const questions = [...form.querySelectorAll('[data-question]')];
const controlsOf = (question) => [...question.querySelectorAll('input, select, textarea')];

function showProblem(container, text) {
  const problem = container.querySelector(':scope > .problem');
  problem.textContent = text;
  problem.hidden = !text;
  if (container !== form) for (const control of controlsOf(container)) control.ariaInvalid = text ? 'true' : null;
}

function findProblem(question) {
  const controls = controlsOf(question);
  const files = controls.flatMap((control) => [...(control.files ?? [])]);
  const size = files.reduce((sum, file) => sum + file.size, 0);
  if (size > Number(form.dataset.maxFilesSize)) return 'The files are too large. ' + form.dataset.filesLimit;
  if ('required' in question.dataset && !controls.some((control) => control.checked))
    return 'Please answer this question.';
  return controls.map((control) => control.validationMessage).find(Boolean) ?? '';
}

function showProblems(getProblem) {
  for (const question of questions) showProblem(question, getProblem(question));
  const first = questions.find((question) => !question.querySelector('.problem').hidden);
  first?.querySelector('input, select, textarea').focus();
  return first !== undefined;
}

form.addEventListener('submit', async (event) => {
  event.preventDefault();
  if (button.disabled) return;
  showProblem(form, '');
  if (showProblems(findProblem)) return;
  button.disabled = true;
  try {
    const query = new URLSearchParams(location.search);
    query.set('submission', form.dataset.submission);
    const response = await fetch('?' + query, { method: 'POST', body: new FormData(form) });
    const { message, errors } = await response.json();
    if (response.ok) {
      done.querySelector('p').textContent = message;
      form.hidden = true;
      done.hidden = false;
      done.focus();
    } else if (!errors || !showProblems(({ dataset }) => errors[dataset.question] ?? '')) {
      showProblem(form, message ?? 'This form has changed. Reload the page.');
    }
  } catch {
    showProblem(form, "Your answers couldn't be sent. Check your connection and try again.");
  } finally {
    button.disabled = false;
  }
});

for (const question of questions) {
  question.addEventListener('input', () => { if (!findProblem(question)) showProblem(question, ''); });
}

for (const slider of form.querySelectorAll('[type=range]')) {
  slider.addEventListener('input', () => { slider.nextElementSibling.value = slider.value + '%'; });
}
`;
