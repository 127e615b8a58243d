import { useDraggable } from '@dnd-kit/core';
import { type MouseEvent, memo, type PointerEvent, useEffect, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { CollapseButton } from '../../../kit/buttons/CollapseButton';
import { Badge } from '../../../kit/indicators/Badge';
import { classNames } from '../../../kit/utils/classNames';
import { SectionMenu } from '../sections/SectionMenu';
import { StoredSectionTitle } from '../sections/StoredSectionTitle';
import { useBoardTable } from './BoardTableContext';
import './TableRowSection.css';

/** What a row needs to place itself in the list. */
export interface TableRowProps {
  sectionId: string;
  index: number;
  /** The row's distance from the top of the list, in pixels. */
  start: number;
  measure: (element: HTMLElement | null) => void;
}

interface TableRowSectionProps extends TableRowProps {
  isCollapsed: boolean;
  /** The number of cards in the section. */
  count: number;
  /** Whether this is the placeholder of the section that is being dragged. */
  isDragging: boolean;
  /** Whether anything is being dragged. */
  isDragActive: boolean;
  onToggle: (sectionId: string) => void;
}

/** The title row of a section. A click on it collapses the section, and dragging it moves the section. */
export const TableRowSection = memo(function TableRowSection({
  sectionId,
  index,
  start,
  measure,
  isCollapsed,
  count,
  isDragging,
  isDragActive,
  onToggle,
}: TableRowSectionProps) {
  const { formatMessage } = useI18n();
  const { isEditable } = useBoardTable();
  const section = useSyncQueryModelById('section', sectionId);
  const { setNodeRef, listeners } = useDraggable({ id: sectionId, disabled: !isEditable });
  const head = useRef<HTMLDivElement>(null);
  // Pressing the title to drag the section has also focused it.
  useEffect(() => {
    if (isDragging) head.current?.querySelector('input')?.blur();
  }, [isDragging]);
  if (!section) return null;

  const startDrag = (event: PointerEvent) => {
    const target = event.target as Element;
    // In the focused title, dragging selects text. Events from the menu's portal bubble here too.
    if (target.matches('input:focus') || !event.currentTarget.contains(target)) return;
    listeners?.onPointerDown?.(event);
  };
  const handleClick = ({ currentTarget, target }: MouseEvent) => {
    const element = target as Element;
    if (currentTarget.contains(element) && !element.closest('input, button')) onToggle(sectionId);
  };
  return (
    <tr
      ref={measure}
      className={classNames('TableRowSection', isDragging && 'TableRowSection--isPlaceholder')}
      style={{ insetBlockStart: start }}
      aria-rowindex={index + 2}
      data-index={index}
      data-item-id={sectionId}
    >
      <th scope="rowgroup" className="TableRowSection__cell">
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges the collapse button. */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the collapse button handles the keyboard. */}
        <div
          ref={(element) => {
            head.current = element;
            setNodeRef(element);
          }}
          className={classNames('TableRowSection__head', isEditable && 'TableRowSection__head--isDraggable')}
          onClick={handleClick}
          onPointerDown={startDrag}
        >
          <CollapseButton
            className="TableRowSection__toggle"
            aria-label={`${formatMessage('_.buttons.collapse2')}: ${section.name}`}
            isCollapsed={isCollapsed}
            data-row-focus
            onClick={() => onToggle(sectionId)}
          />
          <h2 className="TableRowSection__title" aria-label={section.name}>
            <StoredSectionTitle model={section} isEditable={isEditable} />
          </h2>
          {isCollapsed && <Badge count={count} showZero />}
          {isEditable && (
            <span className="TableRowSection__menu">
              <SectionMenu model={section} disabled={isDragActive} />
            </span>
          )}
        </div>
      </th>
    </tr>
  );
});
