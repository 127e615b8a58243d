import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { Delayed } from '../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';

/** What a viewer shows in the place of a file that it doesn't have. */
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
