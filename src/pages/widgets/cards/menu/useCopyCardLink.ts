import { useContext } from 'react';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { ServiceOriginsContext } from '../../../kit/hooks/ServiceOriginsContext';

/** Returns a function that copies the link that opens a card, and shows the outcome in a toast. */
export function useCopyCardLink(): (cardId: string) => void {
  const { web } = useContext(ServiceOriginsContext);
  const copyLink = useCopyLink();
  return (cardId) => void copyLink(`${web}/ul?action=opencard&cardid=${encodeURIComponent(cardId)}`);
}
