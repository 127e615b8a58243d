/*
 * Draws a greeting and a list of the given tasks over a simple landscape. It is purely a picture
 * of the later page: the checkboxes are disabled and left out of the tab order.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { TaskItemCheckbox } from '../../widgets/checkbox/TaskItemCheckbox';
import './OnboardingMyDayTaskPreview.css';

interface OnboardingMyDayTaskPreviewProps {
  name: string;
  /**
   * Each entry becomes a row, even an empty one, so the caller filters out the free fields
   * beforehand.
   */
  taskNames: readonly string[];
}

/** Shows the first tasks as they will appear in My Day. */
export function OnboardingMyDayTaskPreview({ name, taskNames }: OnboardingMyDayTaskPreviewProps) {
  // The sky's path is drawn after the sun and starts at the height of its centre, 330, so only the
  // upper half of the circle, from 268 to 330, can be seen.
  return (
    <div className="OnboardingMyDayTaskPreview">
      <svg viewBox="0 0 416 416" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
        <circle cx="300" cy="330" r="62" fill="var(--art-sun)" />
        <path fill="var(--art-sky-deep)" d="M0 330h416v86H0z" />
      </svg>
      <h2 data-private="lipsum">
        <FormattedMessage id="OnboardingMyDayTaskPreview.greeting" values={{ name }} />
        <span className="Onboarding__dot">.</span>
      </h2>
      <p>
        <FormattedMessage id="OnboardingMyDayTaskPreview.description" />
      </p>
      <ul>
        {taskNames.map((taskName, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows have no other identity while being typed
          <li key={index} data-private="lipsum">
            <TaskItemCheckbox checked={false} disabled tabIndex={-1} />
            <span className="u-cut" dir="auto">
              {taskName}
            </span>
          </li>
        ))}
      </ul>
    </div>
  );
}
