/*
 * Links a My Day entry to the place it comes from: a task to its list, a card to its board, an
 * external card to its address at the provider. The first two look up their names in the store by
 * id and render nothing as long as that record is absent, while the external one takes what it
 * needs from the entry's own object info.
 */
import { ExternalLink, Lock, Users } from 'lucide-react';
import type { MouseEvent } from 'react';
import { Link, useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import type { MyDayObjectInfo } from '../../../model/records/MyDayEntryRecord';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { NamePath } from '../../kit/text/NamePath';
import { getBoardUrl, getCategoryUrl } from '../../navigation/routes/urls';
import { getExternalCardPath, getExternalCardUrl, useProviderName } from '../../widgets/myDay/externalCards';
import './MyDayBreadcrumbs.css';

interface LinkProps {
  tabIndex: number | undefined;
}

const LINK_PROPS = {
  className: 'MyDayBreadcrumbs',
  draggable: false,
  // The click must not reach a handler on an enclosing row as well; the default action is kept, so
  // the link still navigates.
  onClick: (event: MouseEvent) => event.stopPropagation(),
};

export function MyDayTaskBreadcrumbs({ categoryId, tabIndex }: LinkProps & { categoryId: string }) {
  const { formatMessage } = useI18n();
  const { search } = useLocation();
  const category = useSyncQueryModelById('category', categoryId);
  if (!category) return null;
  return (
    <Link {...LINK_PROPS} to={getCategoryUrl(search, categoryId)} tabIndex={tabIndex}>
      <Lock className="u-small-icon" aria-hidden />
      <NamePath names={[formatMessage('_.sidebar.title.my-lists'), category.name]} />
    </Link>
  );
}

export function MyDayCardBreadcrumbs({ sectionId, tabIndex }: LinkProps & { sectionId: string }) {
  const { search } = useLocation();
  const section = useSyncQueryModelById('section', sectionId);
  // Each lookup feeds the next, with null standing in for an unknown parent. The hooks come before
  // the early return because React needs the same hooks in every render.
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  // Only the section is indispensable, as it holds the board id for the address.
  if (!section) return null;
  return (
    <Link {...LINK_PROPS} to={getBoardUrl(search, section.boardId)} tabIndex={tabIndex}>
      <Users className="u-small-icon" aria-hidden />
      <NamePath names={[space?.name, board?.name, section.name]} />
    </Link>
  );
}

export function MyDayExternalCardBreadcrumbs({ model, tabIndex }: LinkProps & { model: MyDayObjectInfo }) {
  const providerName = useProviderName(model.provider);
  return (
    <a {...LINK_PROPS} href={getExternalCardUrl(model)} target="_blank" rel="noreferrer" tabIndex={tabIndex}>
      <ExternalLink className="u-small-icon" aria-hidden />
      <NamePath names={getExternalCardPath(model) ?? [providerName]} />
    </a>
  );
}
