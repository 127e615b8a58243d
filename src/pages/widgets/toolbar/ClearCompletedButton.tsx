import { Archive } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { FloatingToolbarButton } from '../../kit/buttons/tools/FloatingToolbarButton';
import { useIsWindowNarrow } from '../../kit/layout/useIsWindowNarrow';

/** In a narrow window it shows only its icon, because the view's title needs the room. */
export function ClearCompletedButton({ onClick }: { onClick: () => void }) {
  const text = useI18n().formatMessage('_.tasks.completeAll');
  const isNarrow = useIsWindowNarrow();
  return (
    <FloatingToolbarButton title={isNarrow ? text : undefined} onClick={onClick}>
      <Archive className="u-small-icon" aria-hidden />
      <span className={isNarrow ? 'u-visually-hidden' : undefined}>{text}</span>
    </FloatingToolbarButton>
  );
}
