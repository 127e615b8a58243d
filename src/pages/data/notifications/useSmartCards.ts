/*
 * Loads the smart cards for the signed-in user and hides the dismissed ones. The request depends
 * on the email, the language and the kinds of the user's active spaces, and a change in one of
 * these aborts it and starts another. Dismissals are applied afterwards to the loaded cards, so
 * dismissing one needs no request.
 */
import { useAtomValue } from 'jotai';
import { useEffect, useMemo, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { WorkspaceTypeT } from '../../../model/enums/WorkspaceTypeT';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { afterPaint } from '../../kit/utils/afterPaint';
import { useDismissedSmartCards } from '../settings/userSettingsKeys';
import { spaceSelectors } from '../workspaces/spaceSelectors';
import { fetchSmartCards, type SmartCardData } from './smartCardRequests';

/** Returns the smart cards that the user has not dismissed, or null until the first response. */
export function useSmartCards(): readonly SmartCardData[] | null {
  const { locale: language } = useI18n();
  const email = useAuthUserDetailsSelector(['email'])?.email;
  const spaces = useAtomValue(spaceSelectors.activeAsList);
  // Reducing the spaces to two booleans keeps other changes to them from causing a new request.
  const isWorkspace = spaces.some(({ spaceType }) => spaceType === WorkspaceTypeT.Work);
  const isFamily = spaces.some(({ spaceType }) => spaceType === WorkspaceTypeT.Family);
  const [dismissed] = useDismissedSmartCards();
  // Null means that no response has come yet, and an empty list means that there is nothing to
  // show.
  const [cards, setCards] = useState<readonly SmartCardData[] | null>(null);

  useEffect(() => {
    if (!email) return;
    const controller = new AbortController();
    const { signal } = controller;
    const load = () =>
      fetchSmartCards({ email, language, isWorkspace, isFamily, signal }).then(setCards, (error) => {
        // The cleanup below aborts the request, which rejects it. That is no error, and the cards
        // already loaded must stay until the next response.
        if (signal.aborted) return;
        VelmoErrorReporter.captureException(error);
        // This also replaces cards from an earlier response, and it ends the null state if there
        // were none.
        setCards([]);
      });
    // The cards are only shown in the notifications, which can wait for the first view.
    const cancel = afterPaint(load);
    // `cancel` is for a load that has not started yet, and `abort` for one that is running.
    return () => {
      cancel();
      controller.abort();
    };
  }, [email, language, isWorkspace, isFamily]);

  return useMemo(
    () => cards?.filter(({ card_id }) => !dismissed.includes(card_id)) ?? null,
    [cards, dismissed],
  );
}
