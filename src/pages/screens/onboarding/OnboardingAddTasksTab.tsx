/*
 * Shows three fields for the first tasks, buttons that fill them with examples, and a preview. The
 * names live in the parent: typing and examples both go through `changeName`, which passes a new
 * array to `onChange` and leaves the display to the next render. An empty string marks a free
 * field; the first of these receives the next example, and the examples disappear when none is
 * left.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { TextField } from '../../kit/fields/TextField';
import { focusNextEmptyField } from '../../kit/focus/focusNextEmptyField';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { OnboardingMyDayTaskPreview } from './OnboardingMyDayTaskPreview';
import { OnboardingTaskButton } from './OnboardingTaskButton';
import './OnboardingAddTasksTab.css';

/**
 * The number selects both messages of an example, the short label on its button and the text put
 * into the field. The event name goes to analytics and doesn't depend on the language.
 */
const EXAMPLES = [
  { number: 1, eventName: 'laundry' },
  { number: 2, eventName: 'plan' },
  { number: 3, eventName: 'call' },
  { number: 4, eventName: 'buy' },
] as const;
/** Shown before and after the first letter has been typed. */
const TITLES = ['_.onboarding.title.addTask', '_.onboarding.title.success'] as const;
/**
 * These also select the placeholders, so the fields suggest the texts of the first three examples.
 * The fourth is offered only as a button.
 */
const FIELD_NUMBERS = [1, 2, 3] as const;

interface OnboardingAddTasksTabProps {
  name: string;
  /**
   * Must have an entry for each of the three fields, with an empty string for a free one: `with`
   * throws a RangeError for an index past the end.
   */
  taskNames: readonly string[];
  onChange: (taskNames: string[]) => void;
  /** Called on Enter, unless it only goes on to the next field. */
  onSubmit: () => void;
}

/** Collects the user's first tasks and shows how they will look in My Day. */
export function OnboardingAddTasksTab({ name, taskNames, onChange, onSubmit }: OnboardingAddTasksTabProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // `with` copies the array, so the parent's state isn't changed in place and React notices the
  // new value.
  const changeName = (index: number, text: string) => onChange(taskNames.with(index, text));
  // The index of the first free field, or -1 if all are filled: ['Do the laundry', '', ''] gives
  // 1.
  const firstEmpty = taskNames.indexOf('');
  return (
    <section className="OnboardingAddTasksTab Onboarding__split">
      <form
        onSubmit={(event) => {
          // Otherwise the browser would submit the form itself and reload the page.
          event.preventDefault();
          // Enter moves to the next empty field while there is one, and only then submits.
          if (!focusNextEmptyField(event.currentTarget)) onSubmit();
        }}
      >
        <h1>
          {TITLES.map((id, index) => (
            <span key={id} hidden={index !== (taskNames.some(Boolean) ? 1 : 0)}>
              <FormattedMessage id={id} />
            </span>
          ))}
        </h1>
        {FIELD_NUMBERS.map((number, index) => {
          const example = formatMessage(`_.onboarding.task.text.${number}`);
          return (
            <TextField
              key={number}
              theme="login"
              autoFocus={index === 0}
              maxLength={TASK_TITLE_MAX_LENGTH}
              placeholder={example}
              aria-label={`${formatMessage('OnboardingAddTaskTab.textField.placeholder')} (${number})`}
              privateInSessionReplay
              value={taskNames[index] ?? ''}
              onChange={(text) => changeName(index, text)}
            />
          );
        })}
        {/* Without a submit button, Enter does nothing in a form with several fields. */}
        <button type="submit" hidden />
        <AnimatedInOut
          isVisible={firstEmpty >= 0}
          render={({ props, isLeaving }) => (
            <div
              {...props}
              className={classNames(
                'OnboardingAddTasksTab__examples',
                isLeaving && 'OnboardingAddTasksTab__examples--leaving',
              )}
            >
              {EXAMPLES.map(({ number, eventName }) => (
                <OnboardingTaskButton
                  key={number}
                  onClick={() => {
                    // The buttons can still be clicked while they are animated out. Without this
                    // check, `with(-1)` would count from the end and overwrite the last task.
                    if (firstEmpty < 0) return;
                    // The second half would fill the next field with the same example.
                    ignoreDoubleClick();
                    changeName(firstEmpty, formatMessage(`_.onboarding.task.text.${number}`));
                    analytics?.track('ob_myday_fue_predefined_task_selected', { extra_str1: eventName });
                  }}
                >
                  {formatMessage(`_.onboarding.task.button.${number}`)}
                </OnboardingTaskButton>
              ))}
            </div>
          )}
        />
      </form>
      <OnboardingMyDayTaskPreview name={name} taskNames={taskNames.filter((text) => text !== '')} />
    </section>
  );
}
