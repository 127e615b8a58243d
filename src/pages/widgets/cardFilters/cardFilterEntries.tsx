/*
 * Provides the entries of a card filter menu and the helpers that build their options. An entry
 * reads its part of `values` and reports a change as an object with the filter's `type` and its
 * new value. Entries that choose from a list share `bindListFilter`, while the due date, which can
 * be null, is wired up on its own.
 */
import { Calendar, CircleCheck, MessageCircle, UserRound, UserRoundX } from 'lucide-react';
import type { ReactNode } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import { FILTER_PRESETS } from '../../../model/config/FILTER_PRESETS';
import type { Member } from '../../../model/records/Member';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { FILTER_UNASSIGNED_SEARCH_PARAM_NAME } from '../../data/filters/FilterState';
import type { CardFilterChange, CardFilterValues } from '../../data/filters/useCardsFilterSearchParams';
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { FilterColorDot } from '../filterMenu/FilterColorDot';
import { FilterDateRange } from '../filterMenu/FilterDateRange';
import type { FilterOption } from '../filterMenu/FilterOptions';
import { FilterSimpleList } from '../filterMenu/FilterSimpleList';

/**
 * The caller owns the chosen values. A call of `onChange` concerns one filter and says nothing
 * about the others.
 */
export interface CardFilterProps {
  values: CardFilterValues;
  onChange: (change: CardFilterChange) => void;
}

/** Returns the props that connect a list entry of the menu to one of the filters. */
export function bindListFilter(
  type: Exclude<keyof CardFilterValues, 'dueDate'>,
  { values, onChange }: CardFilterProps,
) {
  // The due date is excluded because its value isn't a list, so the check of `length` wouldn't fit
  // it. `as const` keeps the mode and the ID as literal types when the props are spread.
  return {
    id: type,
    mode: 'multiple',
    value: values[type],
    isActive: values[type].length > 0,
    // Adds the filter's name, so that the list has to report nothing but its values. Choosing "n"
    // in the `done` entry results in `{ type: 'done', value: ['n'] }`.
    onChange: (value: string[]) => onChange({ type, value }),
  } as const;
}

/**
 * The ID doubles as the value that the filter receives, so two options of one list must not share
 * an ID.
 */
export function createOption(id: string, text: string, startAdornment?: ReactNode): FilterOption<string> {
  return { id, value: id, text, startAdornment };
}

/**
 * Takes just these three fields, so that an option without a tag record, such as "untagged" with a
 * null color, can be built the same way.
 */
export function createTagOption({
  id,
  name,
  color,
}: Pick<TeamsTagRecord, 'id' | 'name'> & { color: string | null }) {
  return createOption(id, name, <FilterColorDot color={color} />);
}

/**
 * Null alone means that the filter is off. A preset's ID serves as its value and as the end of its
 * text key.
 */
export function DueDateFilterEntry({ values, onChange }: CardFilterProps) {
  const { formatMessage } = useI18n();
  return (
    <FilterDateRange
      id="dueDate"
      text={formatMessage('_.tasks.date')}
      startAdornment={<Calendar aria-hidden />}
      isActive={values.dueDate !== null}
      isoWeekStartDay={useUserSettingsIsoWeekStartDay()}
      presets={FILTER_PRESETS.map((id) => ({
        id,
        value: id,
        text: formatMessage(`_.filters.presets.${id}`),
      }))}
      value={values.dueDate}
      onChange={(value) => onChange({ type: 'dueDate', value })}
    />
  );
}

interface AssigneeFilterEntryProps extends CardFilterProps {
  /** In display order. */
  members: readonly Member<unknown>[];
  /**
   * Whether cards without an assignee can be chosen too. True by default.
   */
  showUnassigned?: boolean | undefined;
  /** The entry's name, if it is not "Assignees". */
  text?: string | undefined;
}

export function AssigneeFilterEntry({
  members,
  showUnassigned = true,
  text,
  ...filter
}: AssigneeFilterEntryProps) {
  const { formatMessage } = useI18n();
  // A member whose name is empty is listed by email. The avatar is hidden from screen readers, as
  // the option's text already names the member.
  const createMemberOption = ({ publicUserId, name, email, profilePicture }: Member<unknown>) =>
    createOption(
      publicUserId,
      name || email,
      <span aria-hidden>
        <SharingAvatar
          name={name || email}
          imageUrl={profilePicture}
          size={SharingAvatarSize.TASK_INDICATOR}
        />
      </span>,
    );
  // A reserved value takes the place of a user ID, so this option can share one list with the
  // members. It comes before them.
  const unassigned = createOption(
    FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
    formatMessage('_.unassigned'),
    <UserRoundX aria-hidden />,
  );
  return (
    <FilterSimpleList
      {...bindListFilter('assignees', filter)}
      text={text ?? formatMessage('_.filters.assignees')}
      startAdornment={<UserRound aria-hidden />}
      options={[...(showUnassigned ? [unassigned] : []), ...members.map(createMemberOption)]}
    />
  );
}

/**
 * Both options can be chosen together, as the list allows multiple values.
 */
export function DoneFilterEntry(filter: CardFilterProps) {
  const { formatMessage } = useI18n();
  return (
    <FilterSimpleList
      {...bindListFilter('done', filter)}
      text={formatMessage('_.filters.doneStatus')}
      startAdornment={<CircleCheck aria-hidden />}
      options={[
        createOption('n', formatMessage('_.filters.active')),
        createOption('y', formatMessage('_.filters.marked-as-complete')),
      ]}
    />
  );
}

/**
 * The filter receives the fixed values `unread` and `mentions`; the translated texts are for
 * display.
 */
export function ChatFilterEntry(filter: CardFilterProps) {
  const { formatMessage } = useI18n();
  return (
    <FilterSimpleList
      {...bindListFilter('chat', filter)}
      text={formatMessage('_.filters.messages')}
      startAdornment={<MessageCircle aria-hidden />}
      options={[
        createOption('unread', formatMessage('_.filters.unread')),
        createOption('mentions', formatMessage('_.filters.mentions')),
      ]}
    />
  );
}
