import type { DateFilterValue } from './DateFilterValue';

/** The query parameter that holds the filters of the shown view. */
export const FILTERS_QUERY_PARAM = 'filters';

/** Stand beside the ids of people, tags and labels for "none of them". */
export const FILTER_UNASSIGNED_SEARCH_PARAM_NAME = 'unassigned';
/** Followed by "_" and the id of a board it counts for that board alone. */
export const FILTER_UNTAGGED_SEARCH_PARAM_NAME = 'untagged';
export const FILTER_UNLABELED_SEARCH_PARAM_NAME = 'unlabeled';

export type FilterValue = string | readonly string[] | null | undefined;

/** What the user has chosen, as addresses and custom views keep it. */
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
  /** "unread" and "mentions". */
  readonly chat?: readonly string[] | null | undefined;
  readonly dueDate?: string | null | undefined;
  readonly done?: readonly string[] | null | undefined;
  /** By the id of a custom field. */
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

/** What tests of tasks read: the same object until a filter changes. */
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

/** What tests of cards read: the same object until a filter changes. */
export interface ReadonlyCardFilterState {
  readonly payload: {
    readonly assignees: ReadonlySet<string>;
    readonly sections: ReadonlySet<string>;
    readonly tags: ReadonlySet<string>;
    readonly chat: readonly string[];
    readonly done: readonly string[];
    readonly dueDate: DateFilterValue | null;
    /** Boards and custom views only. */
    readonly customFields?: ReadonlyMap<string, CustomFieldFilterValue>;
  };
  readonly meta: {
    readonly isFilterActive: boolean;
    readonly unassignedParamValueName: string;
    readonly untaggedParamValueName: string;
  };
}

/** A new value, or a function of the one that holds when it is applied. */
export type FiltersUpdate<Filters> =
  Filters | null | undefined | ((current: Filters) => Filters | null | undefined);

export type SetFilters<Filters> = (update: FiltersUpdate<Filters>) => void;
