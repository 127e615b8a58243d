import type { Calendar, Event } from '@microsoft/microsoft-graph-types';

export type GraphEvent = Event & { '@odata.context'?: string; '@odata.etag'?: string };
export type GraphCalendar = Calendar;

export interface GraphPage<Item> {
  readonly value: readonly Item[];
  readonly '@odata.nextLink'?: string;
}
