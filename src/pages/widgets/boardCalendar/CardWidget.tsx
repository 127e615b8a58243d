import type { CardRecord } from '../../../model/records/CardRecord';
import { Card } from '../cards/Card';
import type { CardBarSettings } from './CardBar';

interface CardWidgetProps {
  card: CardRecord;
  settings: CardBarSettings;
  isTabStop?: boolean | undefined;
  isOnDueDay?: boolean | undefined;
}

/** A card with its status on two lines, for a day of the week and for the side bar. */
export function CardWidget({ card, settings, isTabStop, isOnDueDay }: CardWidgetProps) {
  const { boardId, isEditable, possibleTags, analyticsSource, openCard, duplicateCard } = settings;
  return (
    <Card
      model={card}
      boardId={boardId}
      possibleTags={possibleTags}
      analyticsSource={analyticsSource}
      isEditable={isEditable}
      isTabStop={isTabStop}
      layout="compact"
      isOnDueDay={isOnDueDay}
      showCardMenu
      onSelect={openCard}
      duplicateCard={duplicateCard}
    />
  );
}
