import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { LoadingSpinnerIcon } from '../../kit/fields/LoadingSpinnerIcon';
import { Delayed } from '../../kit/media/Delayed';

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
