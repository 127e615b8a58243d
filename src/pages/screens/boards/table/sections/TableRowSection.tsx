import { useDraggable } from '@dnd-kit/core';
import { type MouseEvent, memo } from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../../../data/store/useSyncQueryModelById';
import { CollapseButton } from '../../../../kit/buttons/CollapseButton';
import { Badge } from '../../../../kit/indicators/Badge';
import { classNames } from '../../../../kit/utils/classNames';
import { SectionMenu } from '../../sections/SectionMenu';
import { StoredSectionTitle } from '../../sections/StoredSectionTitle';
import { useBoardTable } from '../BoardTableContext';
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
  if (!section) return null;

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
          {...listeners}
          ref={setNodeRef}
          className={classNames('TableRowSection__head', isEditable && 'TableRowSection__head--isDraggable')}
          onClick={handleClick}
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
