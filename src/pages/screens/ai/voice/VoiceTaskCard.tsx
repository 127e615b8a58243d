import { useAtomValue } from 'jotai';
import { X } from 'lucide-react';
import { type CSSProperties, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { playMotion } from '../../../kit/animation/playMotion';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TagItem } from '../../../kit/chips/TagItem';
import { RelativeDate } from './RelativeDate';
import type { DraftTask } from './useVoiceMode';
import { listAtom, memberAtom, tagAtom } from './voiceTaskAtoms';
import './VoiceTaskCard.css';

interface VoiceTaskCardProps {
  task: DraftTask;
  onRemove: (id: string) => void;
}

/** A recognized task that has not been created yet. */
export function VoiceTaskCard({ task, onRemove }: VoiceTaskCardProps) {
  const { formatMessage } = useI18n();
  const { id, title, dateTime, listOrBoardId = null, sectionId = null, tagIds = [], memberIds = [] } = task;
  const place = useAtomValue(listAtom([listOrBoardId, sectionId]));
  const element = useRef<HTMLLIElement>(null);
  const remove = () => {
    // The card takes the focus with it.
    const card = element.current;
    const next = (card?.nextElementSibling ?? card?.previousElementSibling)?.querySelector('button');
    (next ?? card?.closest<HTMLElement>('.VoicePopup'))?.focus();
    const fadeOut = element.current && playMotion(element.current, { opacity: [1, 0] });
    if (fadeOut) fadeOut.onfinish = () => onRemove(id);
    else onRemove(id);
  };
  return (
    <li
      ref={element}
      className="VoiceTaskCard"
      style={{ '--VoiceTaskCard-index': task.enterIndex } as CSSProperties}
    >
      <div>
        <p dir="auto" data-private="lipsum">
          {title}
        </p>
        <div className="VoiceTaskCard__details" data-private="lipsum">
          <span dir="auto">{place}</span>
          {dateTime && <RelativeDate dateTime={dateTime} />}
          {tagIds.map((tagId) => (
            <Tag key={tagId} id={tagId} />
          ))}
          {memberIds.map((memberId) => (
            <Member key={memberId} boardId={listOrBoardId} id={memberId} />
          ))}
        </div>
      </div>
      <IconButton size="small" aria-label={formatMessage('_.buttons.remove')} onClick={remove}>
        <X aria-hidden />
      </IconButton>
    </li>
  );
}

function Tag({ id }: { id: string }) {
  const tag = useAtomValue(tagAtom(id));
  return tag && <TagItem size="sm" tag={{ name: tag.name ?? '', color: tag.color }} />;
}

function Member({ boardId, id }: { boardId: string | null; id: string }) {
  const member = useAtomValue(memberAtom([boardId, id]));
  return member && <span dir="auto">{member.name || member.email}</span>;
}
