import { noop } from 'es-toolkit';
import { type ReactNode, useRef, useState } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import { ArchivedCard } from '../drawers/ArchivedCard';
import './CardPreview.css';

const DELAY_MS = 1500;
/** In pixels. */
const OFFSET = 7;

interface CardPreviewProps {
  card: CardRecord;
  boardId: string;
  isActive: boolean;
  children: ReactNode;
}

/** Shows the whole card beside its row once the pointer has rested on the row. */
export function CardPreview({ card, boardId, isActive, children }: CardPreviewProps) {
  const row = useRef<HTMLDivElement>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** Undefined until the preview is shown for the first time. */
  const [isVisible, setIsVisible] = useState<boolean>();
  const hide = () => {
    clearTimeout(timer.current);
    if (isVisible) setIsVisible(false);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the preview only repeats what a click opens.
    <div
      ref={row}
      className="CardPreview"
      onMouseEnter={() => {
        clearTimeout(timer.current);
        timer.current = setTimeout(() => row.current && setIsVisible(true), DELAY_MS);
      }}
      onMouseLeave={hide}
      onPointerDown={hide}
      onContextMenu={hide}
    >
      {children}
      {isVisible !== undefined && (
        <Tooltip2
          from={row}
          isVisible={isVisible && isActive}
          position="right"
          offset={OFFSET}
          animationDelay={0}
        >
          <div className="CardPreview__card" inert>
            <ArchivedCard model={card} boardId={boardId} openActivity={noop} />
          </div>
        </Tooltip2>
      )}
    </div>
  );
}
