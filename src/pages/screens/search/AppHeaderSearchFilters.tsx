/*
 * Renders three filter chips, each with a menu of values, on top of one options object that the
 * caller owns. A pick is turned into a new options object and handed to the caller, whose next
 * render brings back the new state of the chips. FilterChip knows nothing about searching; it gets
 * its values, labels and picked state from outside.
 */
import { xor } from 'es-toolkit';
import { ChevronDown } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import {
  SEARCH_SOURCES,
  type SearchDateFilter,
  type UserSearchOptions,
} from '../../data/search/UserSearchDocument';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { classNames } from '../../kit/utils/classNames';
import './AppHeaderSearchFilters.css';

/**
 * The menu lists the presets in this order.
 */
const SEARCH_DATE_FILTER_OPTIONS: readonly SearchDateFilter[] = [
  'overdue',
  'today',
  'thisWeek',
  'nextWeek',
  'lastWeek',
  'thisMonth',
  'nextMonth',
];

interface AppHeaderSearchFiltersProps {
  options: UserSearchOptions;
  onChange: (options: UserSearchOptions) => void;
  /** Moves the focus back to the field in which the user types. */
  focusField: () => void;
}

export function AppHeaderSearchFilters({ options, onChange, focusField }: AppHeaderSearchFiltersProps) {
  const { formatMessage } = useI18n();
  // An absent option means that the filter is off, so an empty options object is valid.
  const { searchSources = [], ignoreCompleted = false, searchDateFilter } = options;
  // Builds a new object, because the header detects changed options by reference and would not
  // search again after a mutation. An explicit undefined overwrites the old value, which is how
  // picking the current date preset again clears it.
  const change = (changes: UserSearchOptions) => onChange({ ...options, ...changes });
  return (
    <div className="AppHeaderSearchFilters">
      <FilterChip
        label={formatMessage('_.search.labels.completedTasks')}
        values={['all', 'uncompleted']}
        picked={[ignoreCompleted ? 'uncompleted' : 'all']}
        hasValue={ignoreCompleted}
        getLabel={(value) => formatMessage(`_.search.options.completion.${value}`)}
        onPick={() => change({ ignoreCompleted: !ignoreCompleted })}
        focusField={focusField}
      />
      <FilterChip
        label={formatMessage('_.search.labels.dueDate')}
        values={SEARCH_DATE_FILTER_OPTIONS}
        picked={searchDateFilter ? [searchDateFilter] : []}
        hasValue={searchDateFilter !== undefined}
        getLabel={(preset) => formatMessage(`_.filters.presets.${preset}`)}
        onPick={(preset) => change({ searchDateFilter: preset === searchDateFilter ? undefined : preset })}
        focusField={focusField}
      />
      <FilterChip
        label={formatMessage('_.search.labels.searchIn')}
        values={SEARCH_SOURCES}
        picked={searchSources}
        hasValue={searchSources.length > 0 && searchSources.length < SEARCH_SOURCES.length}
        isMultiple
        getLabel={(source) => formatMessage(`_.search.options.sources.${source}`)}
        onPick={(source) => change({ searchSources: xor(searchSources, [source]) })}
        focusField={focusField}
      />
    </div>
  );
}

interface FilterChipProps<Value> {
  label: string;
  values: readonly Value[];
  picked: readonly Value[];
  /**
   * Separate from `picked`, because a picked value need not restrict anything: "all" is picked
   * when completed tasks are included, and picking all sources is the same as picking none.
   */
  hasValue: boolean;
  /** Keeps the menu open after a pick. */
  isMultiple?: boolean;
  getLabel: (value: Value) => string;
  /**
   * Is also called for a value that is already picked. For sources this toggles it: with a and b
   * picked, picking b leaves a.
   */
  onPick: (value: Value) => void;
  focusField: () => void;
}

/**
 * The const type parameter keeps the literal types of `values`, so getLabel can build message ids
 * from them that the compiler checks.
 */
function FilterChip<const Value extends string>({
  label,
  values,
  picked,
  hasValue,
  isMultiple = false,
  getLabel,
  onPick,
  focusField,
}: FilterChipProps<Value>) {
  const menu = useContextMenu({ enabled: false });
  return (
    <>
      <button
        type="button"
        className={classNames(
          'AppHeaderSearchFilters__chip',
          hasValue && 'AppHeaderSearchFilters__chip--hasValue',
        )}
        aria-expanded={menu.isOpen}
        onClick={menu.open}
      >
        <span className="u-cut">{label}</span>
        <ChevronDown className="u-small-icon" aria-hidden />
      </button>
      {menu.renderMenu(
        values.map((value) => (
          <DropdownMenu.Item
            key={value}
            selected={picked.includes(value)}
            aria-pressed={picked.includes(value)}
            onClick={() => {
              onPick(value);
              // With several values to choose from, the menu and the focus stay where they are for
              // the next pick.
              if (isMultiple) return;
              menu.close();
              // Comes after closing, so that the user can go on typing in the search field.
              focusField();
            }}
          >
            {getLabel(value)}
          </DropdownMenu.Item>
        )),
      )}
    </>
  );
}
