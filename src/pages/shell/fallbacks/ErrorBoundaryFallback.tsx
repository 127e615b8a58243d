/*
 * Fills `ErrorPage` with an apology, ways to go on and the error ID that the user can quote to
 * support.
 */
import { getContactFormUrl } from '../../../model/utils/getContactFormUrl';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { ErrorPage } from './ErrorPage';

/** The crash page. */
export function ErrorBoundaryFallback({ errorId }: { errorId: string }) {
  // Refreshing reloads the whole page, which discards the crashed state. The contact form opens in
  // a new tab, so the error ID stays visible for copying.
  return (
    <ErrorPage>
      <p>
        We're sorry but something went wrong. No need to worry, your data is safe!
        <br /> Try to <ButtonInlineText onClick={() => location.reload()}>refresh</ButtonInlineText> or{' '}
        <a href={getContactFormUrl('', '')} target="_blank" rel="noopener noreferrer">
          contact us
        </a>{' '}
        with details about the exact scenario you encountered and the error ID so our team can look into it
        for you.
        <br />
        <br />
        Error id: <code>{errorId}</code>
      </p>
    </ErrorPage>
  );
}
