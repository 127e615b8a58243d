import { useI18n } from '../../../i18n/useI18n';
import './CardActivityEmptyState.css';

/** Two speech bubbles that invite the first comment. */
export function CardActivityEmptyState() {
  const { formatMessage } = useI18n();
  return (
    <div className="CardActivityEmptyState">
      <p>{formatMessage('CardActivity.wanna-chat')}</p>
      <p>{formatMessage('CardActivity.lets-discuss')}</p>
    </div>
  );
}
