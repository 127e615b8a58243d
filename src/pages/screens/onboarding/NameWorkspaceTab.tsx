/*
 * Asks for the workspace's name in a form with a single field. The name, the busy state and the
 * error all belong to the parent, which hears of typing through `onChange` and of Enter through
 * `onSubmit`.
 */
import { useI18n } from '../../../i18n/useI18n';
import { WORKSPACE_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { TextField } from '../../kit/fields/TextField';
import { TeamIllustration } from '../../kit/placeholders/TeamIllustration';
import './NameWorkspaceTab.css';

interface NameWorkspaceTabProps {
  name: string;
  /**
   * Makes the field read-only instead of disabled, so it keeps the focus during the request.
   */
  isBusy: boolean;
  /** Why the workspace could not be created. */
  error: unknown;
  onChange: (name: string) => void;
  onSubmit: () => void;
}

/**
 * Only an `error` of undefined means that there is none; null would show the error state too.
 */
export function NameWorkspaceTab({ name, isBusy, error, onChange, onSubmit }: NameWorkspaceTabProps) {
  const { formatMessage } = useI18n();
  const label = formatMessage('CreateWorkspaceModal.workspacename-input-placeholder');
  return (
    <form
      className="NameWorkspaceTab"
      onSubmit={(event) => {
        // Otherwise the browser would submit the form itself and reload the page. Every submission
        // is passed on, whatever the name or the busy state, so such checks belong to the parent.
        event.preventDefault();
        onSubmit();
      }}
    >
      <TeamIllustration />
      <h1>{formatMessage('CreateWorkspaceModal.whats-your-company-name')}</h1>
      <TextField
        theme="login"
        autoFocus
        maxLength={WORKSPACE_NAME_MAX_LENGTH}
        placeholder={label}
        aria-label={label}
        privateInSessionReplay
        readOnly={isBusy}
        mode={error === undefined ? 'default' : 'error'}
        errorText={error !== undefined && <RequestErrorMessage error={error} />}
        value={name}
        onChange={onChange}
      />
    </form>
  );
}
