import { uniq } from 'es-toolkit';
import { Plus } from 'lucide-react';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { BoardTemplate, BoardTemplates } from '../../data/boards/boardTemplateRequests';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { SearchField } from '../../kit/fields/SearchField';
import { useAutoFocus } from '../../kit/fields/useAutoFocus';
import { useDebounceCallback } from '../../kit/hooks/useDebounceCallback';
import { useDelayedAnnouncement } from '../../kit/hooks/useDelayedAnnouncement';
import { FixedHeightList } from '../../kit/lists/FixedHeightList';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { SideSpinner } from '../../kit/placeholders/SideSpinner';
import { classNames } from '../../kit/utils/classNames';
import { BrowseTemplatesList } from './BrowseTemplatesList';
import { CreateEditBoardTemplateModal } from './CreateEditBoardTemplateModal';
import { TemplateThumbnail } from './TemplateThumbnail';
import {
  filterBySearchTerm,
  getTemplateCardKey,
  groupTemplates,
  POPULAR_TAG_ID,
  type TemplateEntry,
} from './templateEntries';
import { useCardInView } from './useCardInView';
import './BrowseTemplates.css';

/** The height of a card and the gap below it, in pixels. */
const ROW_HEIGHT = 196;
const SEARCH_TRACKING_DELAY_MS = 700;

type OptionalTemplates = { [Name in keyof BoardTemplates]?: BoardTemplates[Name] | undefined };

interface BrowseTemplatesProps extends OptionalTemplates {
  onSelectTemplate: (
    template: BoardTemplate,
    templateDataKey: string | undefined,
    isWithoutContent: boolean,
  ) => void;
  onCreateBlankTemplateClick: () => void;
  /** The template from which a board is being created. */
  selectedTemplateId?: string | undefined;
  isCreatingBlankBoard?: boolean | undefined;
  initialTag?: string | undefined;
  title?: ReactNode;
  subtitle?: ReactNode | ((values: { selectedTemplatesCount: number }) => ReactNode);
  /** Lists the tags that matter to this kind of team first. */
  teamType?: string | undefined;
  refetch: () => void;
  analyticsSource: string;
}

/** Takes the focus, because a second Enter would otherwise press the dialog's close button. */
function LoadingArea() {
  const area = useRef<HTMLDivElement>(null);
  useAutoFocus(area, true);
  return (
    <div ref={area} className="BrowseTemplates__loading" tabIndex={-1}>
      <LoadingSpinnerIcon size="medium" />
    </div>
  );
}

/** Lets the user search the templates and choose one. It shows a spinner until it has templates. */
export function BrowseTemplates({
  templates,
  tags,
  teamTypeToTags,
  onSelectTemplate,
  onCreateBlankTemplateClick,
  selectedTemplateId,
  isCreatingBlankBoard = false,
  initialTag,
  title,
  subtitle,
  teamType,
  refetch,
  analyticsSource,
}: BrowseTemplatesProps) {
  const { formatMessage, locale } = useI18n();
  const analytics = useAnalytics();
  const headerId = useBackdropModalHeaderId();
  const [tagId, setTagId] = useState(initialTag ?? null);
  const [searchText, setSearchText] = useState('');
  const [edited, setEdited] = useState<{ entry: TemplateEntry; isVisible: boolean } | null>(null);

  const teamTagIds = teamType === undefined ? undefined : teamTypeToTags?.[teamType];
  const allGroups = useMemo(
    () => groupTemplates(templates ?? [], tags ?? [], locale, teamTagIds),
    [templates, tags, locale, teamTagIds],
  );
  const isSearching = searchText.trim() !== '';
  const groups = (isSearching ? filterBySearchTerm(allGroups, searchText) : allGroups).filter(
    (group) => group.entries.length > 0 && (tagId === null || group.tagId === tagId),
  );
  const hasNoResult = isSearching && groups.length === 0;
  const cardGroups = hasNoResult ? allGroups.filter((group) => group.tagId === POPULAR_TAG_ID) : groups;
  const cards = cardGroups.flatMap((group) =>
    group.entries.map((entry) => ({ key: getTemplateCardKey(group.tagId, entry), entry })),
  );
  const noResult = hasNoResult ? formatMessage('BrowseTemplates.emptySearch', { term: searchText }) : null;
  useDelayedAnnouncement(noResult);
  const list = useRef<HTMLDivElement>(null);
  const inView = useCardInView(
    list,
    cards.map(({ key }) => key),
    ROW_HEIGHT,
  );

  const shownTags = teamType && teamTypeToTags ? JSON.stringify(uniq(teamTagIds ?? [])) : (initialTag ?? '');
  useEffect(() => {
    analytics?.track('template_screen_showed', { extra_str1: analyticsSource, extra_str2: shownTags });
  }, [analytics, analyticsSource, shownTags]);
  // Usage events never contain what the user wrote, so only the length is sent.
  const trackSearch = useDebounceCallback(
    (text: string) => analytics?.track('template_searched', { extra_double1: text.length }),
    SEARCH_TRACKING_DELAY_MS,
  );

  const stopEditing = () => setEdited((last) => last && { ...last, isVisible: false });
  function finishEditing() {
    stopEditing();
    refetch();
  }

  const selectedTemplatesCount = new Set(groups.flatMap(({ entries }) => entries)).size;
  const editedType = edited?.entry.template.workspaceTemplateType;
  return (
    <div className="BrowseTemplates">
      <div className="BrowseTemplates__heading">
        <h2 id={headerId}>{title ?? formatMessage('BrowseTemplates.title')}</h2>
        {subtitle && (
          <p>{typeof subtitle === 'function' ? subtitle({ selectedTemplatesCount }) : subtitle}</p>
        )}
      </div>
      <BrowseTemplatesList
        tags={allGroups.filter(({ entries }) => entries.length > 0)}
        groups={groups}
        selectedTagId={tagId}
        selectedCardKey={inView.key}
        onCardSelect={inView.scrollTo}
        onTagSelect={(chosen) => {
          setSearchText('');
          setTagId(chosen);
          analytics?.track('template_filter_selected', { extra_str1: chosen ?? 'all' });
        }}
      />
      {templates?.length ? (
        <div className="BrowseTemplates__content">
          <div
            className={classNames(
              'BrowseTemplates__tools',
              inView.isScrolled && 'BrowseTemplates__tools--raised',
            )}
          >
            <SearchField
              autoFocus
              className="BrowseTemplates__search"
              value={searchText}
              placeholder={formatMessage('BrowseTemplates.search-placeholder')}
              onChange={(text) => {
                setTagId(null);
                setSearchText(text);
                trackSearch(text);
              }}
            />
            <ButtonRounded
              theme="secondary"
              disabled={selectedTemplateId !== undefined}
              onClick={() => onCreateBlankTemplateClick()}
            >
              <Plus className="u-small-icon" aria-hidden />
              <SideSpinner isVisible={isCreatingBlankBoard}>
                {formatMessage('_.buttons.create-blank-board')}
              </SideSpinner>
            </ButtonRounded>
          </div>
          <p className="BrowseTemplates__message" data-private="lipsum">
            {noResult && `${noResult}:`}
          </p>
          <FixedHeightList
            ref={list}
            className="BrowseTemplates__cards"
            items={cards}
            rowHeight={ROW_HEIGHT}
            getKey={({ key }) => key}
            onScroll={inView.handleScroll}
            renderItem={({ entry }) => (
              <TemplateThumbnail
                entry={entry}
                loading={selectedTemplateId === entry.template.id}
                disabled={
                  isCreatingBlankBoard ||
                  (selectedTemplateId !== undefined && selectedTemplateId !== entry.template.id)
                }
                onEdit={() => setEdited({ entry, isVisible: true })}
                onButtonClickAction={(isWithoutContent) =>
                  onSelectTemplate(entry.template, entry.templateDataKey, isWithoutContent)
                }
              />
            )}
          />
        </div>
      ) : (
        <LoadingArea />
      )}
      {edited && editedType && (
        <CreateEditBoardTemplateModal
          mode="edit"
          isVisible={edited.isVisible}
          templateId={edited.entry.template.id}
          initialValues={{
            name: edited.entry.title,
            desc: edited.entry.description,
            templateType: editedType,
            revision: edited.entry.template.revision,
          }}
          onDismiss={stopEditing}
          onAfterSave={finishEditing}
          onAfterDelete={finishEditing}
          onGone={refetch}
        />
      )}
    </div>
  );
}
