import { useI18n } from '../../../i18n/useI18n';
import { classNames } from '../../kit/utils/classNames';
import './StepperBar.css';

interface StepperBarProps {
  stepCount: number;
  /** How many steps are marked as passed. */
  currentStep: number;
}

/** Shows how many steps remain. */
export function StepperBar({ stepCount, currentStep }: StepperBarProps) {
  const { formatMessage } = useI18n();
  const values = { x: Math.min(currentStep, stepCount), y: stepCount };
  return (
    <div className="StepperBar" role="img" aria-label={formatMessage('_.x_of_y', values)}>
      {Array.from({ length: stepCount }, (_, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: the segments never move
          key={index}
          className={classNames('StepperBar__segment', index < currentStep && 'StepperBar__segment--passed')}
        />
      ))}
    </div>
  );
}
