import { useAtom } from 'jotai';
import { useCallback, useLayoutEffect } from 'react';
import { useLazyModule } from '../../kit/hooks/LazyModule';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { cardDialogAtom, cardDialogsModule } from '../../widgets/cards/cardDialogAtom';

/** Shows the dialog that a card's menu has opened, until the user closes it or goes to another view. */
export function AppCardDialogs() {
  const [request, setRequest] = useAtom(cardDialogAtom);
  const close = useCallback(() => setRequest(null), [setRequest]);
  const dialogs = useLazyModule(cardDialogsModule, request !== null);

  const { taskGroupsType, isMyCalendar, ...ids } = useRouteParams();
  const groupId =
    ids.selectedBoardId ?? ids.selectedCustomViewId ?? ids.selectedCategoryId ?? ids.selectedLabelId;
  // biome-ignore lint/correctness/useExhaustiveDependencies: closes the dialog when the view changes
  useLayoutEffect(() => close, [taskGroupsType, isMyCalendar, groupId]);
  return dialogs && <dialogs.CardDialogs request={request} onClose={close} />;
}
