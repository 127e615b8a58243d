/*
 * Draws the header button that toggles a card's chat and activity, with its look derived wholly
 * from props. It is lit while the panel is open or activity is unread. A mention count of 3
 * replaces the speech bubble with a badge, while 0, null and undefined keep the bubble.
 */
import { MessageCircle } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { UnreadCountIndicator } from '../../../kit/indicators/UnreadCountIndicator';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';

interface CardActivityButtonProps {
  isOpen: boolean;
  hasUnreadActivity?: boolean | null | undefined;
  mentionCount?: number | null | undefined;
  onClick: () => void;
}

export function CardActivityButton({
  isOpen,
  hasUnreadActivity,
  mentionCount,
  onClick,
}: CardActivityButtonProps) {
  // Used twice, as the tooltip and as the accessible name, which the icon alone wouldn't provide.
  const text = useI18n().formatMessage('_.chat_and_activity');
  return (
    <TooltipSmallInfo text={text} position="bottom">
      <IconButton
        aria-label={text}
        aria-expanded={isOpen}
        isOn={isOpen || !!hasUnreadActivity}
        hasText={!!mentionCount}
        onClick={onClick}
      >
        {mentionCount ? (
          <UnreadCountIndicator size="large" count={mentionCount} />
        ) : (
          <MessageCircle className="rtl-mirror-icon" aria-hidden />
        )}
      </IconButton>
    </TooltipSmallInfo>
  );
}
