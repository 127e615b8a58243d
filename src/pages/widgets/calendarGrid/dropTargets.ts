/** The places that an item can be dropped on. The panel of items without a date is the only one without a day. */
export type CalendarDropType = 'slotted' | 'allDay' | 'monthDay' | 'sidebar';

const TYPE_ATTRIBUTE = 'data-calendar-drop';

/** Marks an element as a drop target. `day` is a midnight. */
export function getDropTargetProps(type: CalendarDropType, day?: number): Record<string, string | number> {
  return { [TYPE_ATTRIBUTE]: type, ...(day !== undefined && { 'data-day': day }) };
}

export interface CalendarDropTarget {
  readonly element: HTMLElement;
  readonly type: CalendarDropType;
  readonly day: number;
}

/** Returns the drop target below a point of the window, or null. */
export function findDropTarget(x: number, y: number): CalendarDropTarget | null {
  for (const hit of document.elementsFromPoint(x, y)) {
    const element = hit.closest<HTMLElement>(`[${TYPE_ATTRIBUTE}]`);
    if (!element) continue;
    const type = element.getAttribute(TYPE_ATTRIBUTE) as CalendarDropType;
    return { element, type, day: Number(element.dataset.day) };
  }
  return null;
}
