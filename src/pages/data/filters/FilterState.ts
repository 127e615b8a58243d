import type { DateFilterValue } from './DateFilterValue';

/** The query parameter that holds the current view's filters as JSON. */
export const FILTERS_QUERY_PARAM = 'filters';

/** A placeholder, used in place of an ID, that matches cards with no assignee. */
export const FILTER_UNASSIGNED_SEARCH_PARAM_NAME = 'unassigned';
/** Matches cards with no tags. With the suffix "_<board ID>" it only applies to that board. */
export const FILTER_UNTAGGED_SEARCH_PARAM_NAME = 'untagged';
/** Matches tasks with no labels. */
export const FILTER_UNLABELED_SEARCH_PARAM_NAME = 'unlabeled';

export type FilterValue = string | readonly string[] | null | undefined;

/** The selected filters, in the form in which they are stored in the URL. */
export interface TaskFilters {
  readonly dueDate?: string | null | undefined;
  readonly categories?: readonly string[] | null | undefined;
  readonly labels?: readonly string[] | null | undefined;
  /** "y" for completed tasks, "n" for open ones. */
  readonly done?: readonly string[] | null | undefined;
}

export interface CardFilters {
  readonly assignees?: readonly string[] | null | undefined;
  readonly sections?: readonly string[] | null | undefined;
  readonly tags?: readonly string[] | null | undefined;
  /** Any of "unread" and "mentions". */
  readonly chat?: readonly string[] | null | undefined;
  readonly dueDate?: string | null | undefined;
  readonly done?: readonly string[] | null | undefined;
  /** All other keys are custom field IDs. */
  readonly [customFieldId: string]: FilterValue;
}

export const emptyTaskFilters: TaskFilters = {
  dueDate: undefined,
  categories: undefined,
  labels: undefined,
  done: undefined,
};

export const emptyCardFilters: CardFilters = {
  assignees: undefined,
  sections: undefined,
  tags: undefined,
  chat: undefined,
  dueDate: undefined,
  done: undefined,
};

/** The parsed filters that task predicates read. The object keeps its identity until a filter changes. */
export interface ReadonlyTaskFilterState {
  readonly payload: {
    readonly dueDate: DateFilterValue | null;
    readonly categories: ReadonlySet<string>;
    readonly labels: ReadonlySet<string>;
    readonly done: readonly string[];
  };
  readonly meta: {
    readonly isFilterActive: boolean;
    readonly unlabeledParamValueName: string;
  };
}

export type CustomFieldFilterValue = DateFilterValue | FilterValue;

/** The parsed filters that card predicates read. The object keeps its identity until a filter changes. */
export interface ReadonlyCardFilterState {
  readonly payload: {
    readonly assignees: ReadonlySet<string>;
    readonly sections: ReadonlySet<string>;
    readonly tags: ReadonlySet<string>;
    readonly chat: readonly string[];
    readonly done: readonly string[];
    readonly dueDate: DateFilterValue | null;
    /** Only set for boards and custom views. */
    readonly customFields?: ReadonlyMap<string, CustomFieldFilterValue>;
  };
  readonly meta: {
    readonly isFilterActive: boolean;
    readonly unassignedParamValueName: string;
    readonly untaggedParamValueName: string;
  };
}

/** The new filters, or an updater function that receives the current filters. */
export type FiltersUpdate<Filters> =
  Filters | null | undefined | ((current: Filters) => Filters | null | undefined);

export type SetFilters<Filters> = (update: FiltersUpdate<Filters>) => void;
