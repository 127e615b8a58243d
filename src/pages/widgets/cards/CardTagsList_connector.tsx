import {
  CARD_TAGS_MAX_MODE_ENABLED_USS,
  DEFAULT_IS_EXPANDED_CARD_TAGS,
} from '../../../model/config/storageKeys';
import { useUserSessionStorageBooleanKey } from '../../data/settings/useUserSessionStorageBooleanKey';
import { CardTagsListConnected, type CardTagsListProps } from './CardTagsListConnected';

/** Connects a card's tags to the user's expanded or collapsed preference, which all cards share. */
export function CardTagsList_connector(props: CardTagsListProps) {
  const [isExpanded, setIsExpanded] = useUserSessionStorageBooleanKey(
    CARD_TAGS_MAX_MODE_ENABLED_USS,
    DEFAULT_IS_EXPANDED_CARD_TAGS,
  );
  return <CardTagsListConnected {...props} isExpanded={isExpanded} onExpandChange={setIsExpanded} />;
}
