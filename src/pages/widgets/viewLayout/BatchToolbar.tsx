import { X } from 'lucide-react';
import { type ComponentProps, type ReactNode, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../../kit/buttons/IconButton';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { Badge } from '../../kit/indicators/Badge';
import { TooltipSmallInfoGroup } from '../../kit/tooltips/TooltipSmallInfoGroup';
import { announce } from '../../kit/utils/announce';
import './BatchToolbar.css';

interface BatchToolbarProps {
  count: number;
  /** Follows the count, as in "3 Tasks selected". */
  title: string;
  isDialogOpen: boolean;
  /** How long, in milliseconds, tooltips stay off after a dialog closes and refocuses its button. */
  tooltipDelay: number;
  onDismiss: () => void;
  /** `BatchToolbarButton` elements. They must be direct children to get their tooltips. */
  children: ReactNode;
}

/** Shows the number of selected tasks or cards, the actions that apply to all of them, and "Dismiss". */
export function BatchToolbar({
  count,
  title,
  isDialogOpen,
  tooltipDelay,
  onDismiss,
  children,
}: BatchToolbarProps) {
  const { formatMessage } = useI18n();
  const name = formatMessage('TasksToolBarSettings.multiSelection');
  // Screen readers read out the status below only when it changes.
  const announceStart = useStableCallback(() => announce(`${name}: ${count}`));
  useEffect(announceStart, [announceStart]);
  const [hasTooltips, setHasTooltips] = useState(true);
  if (isDialogOpen && hasTooltips) setHasTooltips(false);
  useEffect(() => {
    if (isDialogOpen) return;
    const timer = setTimeout(() => setHasTooltips(true), tooltipDelay);
    return () => clearTimeout(timer);
  }, [isDialogOpen, tooltipDelay]);

  return (
    <section className="BatchToolbar" aria-label={name}>
      <output className="BatchToolbar__title">
        <Badge count={count} showZero theme="avatar" isActive={count > 0} /> {title}
      </output>
      <TooltipSmallInfoGroup className="BatchToolbar__buttons" isActive={hasTooltips}>
        {children}
        <BatchToolbarButton
          className="BatchToolbar__dismiss"
          text={formatMessage('_.buttons.dismiss')}
          onClick={onDismiss}
        >
          <X aria-hidden />
        </BatchToolbarButton>
      </TooltipSmallInfoGroup>
    </section>
  );
}

/** `text` is the button's tooltip, and also its name unless `aria-label` is set. */
export function BatchToolbarButton({
  text,
  ...props
}: Partial<ComponentProps<typeof IconButton>> & { text: string }) {
  return <IconButton aria-label={text} {...props} />;
}
