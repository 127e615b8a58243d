import { linkifyText, nonPropagatingWrapLink } from '../utils/linkifyText';
import './LinkifiedText.css';

/**
 * Shows a user's text with its web addresses as links. A link is always http or https, opens in the browser,
 * and doesn't pass its click on to the surrounding row.
 */
export function LinkifiedText({ text }: { text: string }) {
  return (
    <span className="LinkifiedText" data-private="lipsum">
      {linkifyText(text, nonPropagatingWrapLink)}
    </span>
  );
}
