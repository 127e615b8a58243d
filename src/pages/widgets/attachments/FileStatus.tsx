import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { Delayed } from '../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';

/** The placeholder for a file that is still loading or failed to load. */
export function FileStatus({ hasFailed }: { hasFailed: boolean }) {
  return hasFailed ? (
    <p role="alert">
      <FormattedMessage id="_.errors.unknown.error-occoured" />
    </p>
  ) : (
    <Delayed ms={200}>
      <LoadingSpinnerIcon size="medium" />
    </Delayed>
  );
}
