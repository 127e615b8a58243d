import { useAtomValue } from 'jotai';
import { memo, useMemo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { CustomFieldRecord } from '../../../../model/records/CustomFieldRecord';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import { CustomFieldResolver } from '../../customFields/CustomFieldResolver';
import { compareCardFields } from '../../customFields/customFieldsConfig';

export interface CardCustomFieldsData {
  /** In display order. */
  customFields: readonly CustomFieldRecord[];
  card: Pick<CardRecord, 'id'>;
  /** The stored values by field ID, for a card whose values are not in the store. */
  values?: ReadonlyMap<string, unknown> | undefined;
}

interface CardEditPaneCustomFieldsProps extends CardCustomFieldsData {
  disabled: boolean;
}

/** Returns the board's custom fields in the order in which its cards list them. */
export function useCardCustomFields(boardId: string | null): readonly CustomFieldRecord[] {
  const { list } = useAtomValue(customFieldSelectors.byBoardId(boardId));
  return useMemo(() => list.toSorted(compareCardFields), [list]);
}

/** The custom fields among the other fields of the card pane. */
export const CardEditPaneCustomFields = memo(function CardEditPaneCustomFields({
  customFields,
  card,
  values,
  disabled,
}: CardEditPaneCustomFieldsProps) {
  return customFields.map((customField) => (
    <CustomFieldResolver
      key={customField.id}
      customField={customField}
      card={card}
      disabled={disabled}
      initialValue={values?.get(customField.id)}
      hasVisibleLabel
    />
  ));
});
