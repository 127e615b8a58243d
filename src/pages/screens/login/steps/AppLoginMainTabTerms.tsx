/*
 * Renders one translated sentence whose link texts are part of the translation, while their
 * targets are built here from the `web` origin.
 */
import { type ReactNode, useContext } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ServiceOriginsContext } from '../../../kit/hooks/ServiceOriginsContext';
import './AppLoginMainTabTerms.css';

/** The legal notice, with links to the terms of use and the privacy policy. */
export function AppLoginMainTabTerms() {
  const { web } = useContext(ServiceOriginsContext);
  // Takes the path first and returns the function that wraps the translated text. The origin and
  // the path are simply joined, so each path brings its own leading slash.
  const createLink = (path: string) => (text: ReactNode) => (
    <a href={web + path} target="_blank" rel="noopener noreferrer">
      {text}
    </a>
  );
  return (
    <p className="AppLoginMainTabTerms">
      <FormattedMessage
        id="AppLoginMainTabTerms.terms"
        values={{ newLine: <br />, terms: createLink('/eula'), privacy: createLink('/privacy') }}
      />
    </p>
  );
}
