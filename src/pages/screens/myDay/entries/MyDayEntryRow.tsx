/*
 * Picks the row component that fits the type of object an entry refers to, and passes the props on
 * unchanged.
 */
import { memo } from 'react';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { MyDayRowProps } from './MyDayEntry';
import { MyDayEntryCard } from './MyDayEntryCard';
import { MyDayEntryExternalCard } from './MyDayEntryExternalCard';
import { MyDayEntryTask } from './MyDayEntryTask';

const ROWS = {
  [MyDayReferencedObjectType.VELMO_TASK]: MyDayEntryTask,
  [MyDayReferencedObjectType.VELMO_CARD]: MyDayEntryCard,
  [MyDayReferencedObjectType.EXTERNAL_CARD]: MyDayEntryExternalCard,
};

/**
 * `memo` skips rendering while the props are shallowly equal, so callers should keep their
 * identity stable.
 */
export const MyDayEntryRow = memo(function MyDayEntryRow(props: MyDayRowProps) {
  const Row = ROWS[props.model.referencedObjectType];
  return <Row {...props} />;
});
