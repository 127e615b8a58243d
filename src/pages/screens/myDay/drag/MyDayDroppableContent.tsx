import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useMyDayDrag } from './MyDayDragContext';
import { MyDayDropZone } from './MyDayDropZone';
import './MyDayDroppableContent.css';

/** The area around the events and the list, where dropped suggestions are added to the day. */
export function MyDayDroppableContent({ children }: { children: ReactNode }) {
  const { drag, dayRef } = useMyDayDrag();
  return (
    <div ref={dayRef} className="MyDayDroppableContent">
      <MyDayDropZone isVisible={!!drag && drag.item.type !== 'myDayEntry'} isOver={drag?.area === 'day'}>
        <FormattedMessage id="MyDayDroppableContent.title" />
      </MyDayDropZone>
      {children}
    </div>
  );
}
