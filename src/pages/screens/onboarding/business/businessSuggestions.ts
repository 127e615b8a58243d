/** One way to divide a board into sections. */
export interface BoardOrganization {
  /**
   * Names the criterion, such as "Status", while the sections are its values, such as "To do".
   */
  readonly boardOrganizationType: string;
  readonly sections: readonly string[];
}

export interface BoardSuggestion {
  readonly boardTitle: string;
  readonly boardEmoji: string;
  /**
   * The tuple type rules out an empty list, so chooseBoard can take the first entry without a
   * check. The order matters, because that entry becomes the default.
   */
  readonly organizationTypes: readonly [BoardOrganization, ...BoardOrganization[]];
}

/** One way to divide a workspace into boards. */
export interface WorkspaceSuggestion {
  /**
   * getSuggestedBoards compares this text with the type in the flow by strict equality. If the two
   * differ in spelling, no boards are suggested.
   */
  readonly workspaceOrganizationType: string;
  readonly boards: readonly BoardSuggestion[];
}

export interface SuggestionBundle {
  /** The business categories that get these suggestions. */
  readonly titles: readonly string[];
  /**
   * The types must differ within a bundle, because the search by type stops at the first match.
   */
  readonly suggestions: readonly WorkspaceSuggestion[];
}

/**
 * Collects all arguments after the title as organization types. The tuple type of the rest
 * parameter makes a call without one fail to compile.
 */
function board(
  boardEmoji: string,
  boardTitle: string,
  ...organizationTypes: readonly [BoardOrganization, ...BoardOrganization[]]
): BoardSuggestion {
  return { boardTitle, boardEmoji, organizationTypes };
}

/**
 * For example, by('Payment', 'Sent', 'Paid') gives the type "Payment" with the sections "Sent" and
 * "Paid". Unlike board, it also compiles without any sections.
 */
function by(boardOrganizationType: string, ...sections: readonly string[]): BoardOrganization {
  return { boardOrganizationType, sections };
}

/**
 * This object and the next three are shared by several boards, so an edit to one changes each
 * board that uses it.
 */
const BY_STATUS = by('Status', 'To do', 'In progress', 'Done');
const BY_PRIORITY = by('Priority', 'High', 'Medium', 'Low');
const BY_TIME = by('Due time', 'This week', 'Next week', 'Later');
/**
 * The default for STAFF, but only the second option for MEETINGS, because of their argument order.
 */
const BY_WEEKDAY = by('Weekday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday');

/**
 * Through "By team" in bundle, this board is suggested for each business category.
 */
const TEAM_TASKS = board('✅', 'Team tasks', BY_STATUS, BY_TIME, BY_PRIORITY);
const MEETINGS = board('💬', 'Meetings', by('Topic', 'To discuss', 'Decided', 'Follow up'), BY_WEEKDAY);
/**
 * Used by the software bundle alone, under "By project".
 */
const HIRING = board(
  '🤝',
  'Hiring',
  by('Stage', 'Applied', 'Interview', 'Offer', 'Hired'),
  by('Role', 'Office', 'Sales', 'Service'),
);
/**
 * Already part of "By team" in each bundle. A bundle that also passes it to bundle, as the one for
 * agencies does, offers it in two of the three ways.
 */
const FINANCES = board(
  '💰',
  'Finances',
  by('Payment', 'To send', 'Sent', 'Paid'),
  by('Type', 'Invoices', 'Bills', 'Taxes'),
);
const MARKETING = board(
  '📣',
  'Marketing',
  by('Stage', 'Ideas', 'In progress', 'Ready', 'Published'),
  by('Channel', 'Website', 'Newsletter', 'Social media', 'Events'),
);
const SALES = board(
  '📈',
  'Sales pipeline',
  by('Stage', 'New leads', 'Contacted', 'Proposal sent', 'Won'),
  BY_PRIORITY,
);
const CUSTOMERS = board(
  '😊',
  'Customers',
  by('Request', 'New', 'Waiting for us', 'Waiting for customer', 'Solved'),
  BY_PRIORITY,
);
const SUPPLIERS = board(
  '📦',
  'Suppliers and orders',
  by('Order', 'To order', 'Ordered', 'Delivered'),
  by('Supplier', 'Regular', 'Occasional', 'New'),
);
/**
 * bundle puts this board first under "By week", where its default sections, the weekdays, fit.
 */
const STAFF = board('🗓️', 'Shifts and staff', BY_WEEKDAY, by('Shift', 'Morning', 'Afternoon', 'Evening'));
/**
 * Appears only in the bundles that pass it: construction, food and hotels, medical practices, and
 * manufacturing.
 */
const EQUIPMENT = board('🔧', 'Equipment', by('State', 'In use', 'Needs repair', 'To replace'), BY_PRIORITY);

/**
 * Takes the title before the emoji, while board takes the emoji first. Both are strings, so the
 * compiler would not notice if they were swapped. The given stages become the default sections,
 * with status and due time as alternatives.
 */
function projects(title: string, emoji: string, ...stages: readonly string[]): BoardSuggestion {
  return board(emoji, title, by('Stage', ...stages), BY_STATUS, BY_TIME);
}

/**
 * Only "By project" contains the other boards. "By team" is the same in each bundle, and "By week"
 * places the bundle's own work board between STAFF and MEETINGS. For a bakery, "By project" gives
 * "Menu and events", shifts, suppliers and equipment, and "By week" gives shifts, "Menu and
 * events" and meetings.
 */
function bundle(
  titles: readonly string[],
  work: BoardSuggestion,
  ...others: readonly BoardSuggestion[]
): SuggestionBundle {
  return {
    titles,
    suggestions: [
      { workspaceOrganizationType: 'By project', boards: [work, ...others] },
      { workspaceOrganizationType: 'By team', boards: [TEAM_TASKS, SALES, MARKETING, FINANCES] },
      { workspaceOrganizationType: 'By week', boards: [STAFF, work, MEETINGS] },
    ],
  };
}

/**
 * findBundle returns the first match, so a title in two bundles would lead to the earlier one. The
 * order here is also that of CATEGORY_OPTIONS, from "Marketing agency" to "Other". "Other" is an
 * ordinary title of the last bundle and no fallback: an unknown category finds nothing.
 */
export const SUGGESTION_BUNDLES: readonly SuggestionBundle[] = [
  bundle(
    ['Marketing agency', 'Advertising agency', 'Design studio', 'Public relations'],
    projects('Client projects', '🎨', 'Briefing', 'Concept', 'Production', 'Review', 'Delivered'),
    MARKETING,
    SALES,
    FINANCES,
  ),
  bundle(
    ['Software company', 'IT services', 'Web development', 'Startup'],
    projects('Product roadmap', '🚀', 'Ideas', 'Planned', 'In development', 'Testing', 'Released'),
    board('🐞', 'Bugs', by('State', 'Reported', 'In progress', 'Fixed'), BY_PRIORITY),
    CUSTOMERS,
    HIRING,
  ),
  bundle(
    ['Construction', 'Architecture', 'Interior design', 'Home renovation', 'Landscaping'],
    projects('Building projects', '🏗️', 'Quote', 'Planning', 'On site', 'Inspection', 'Handed over'),
    SUPPLIERS,
    EQUIPMENT,
    FINANCES,
  ),
  bundle(
    ['Real estate agency', 'Property management'],
    projects('Properties', '🏠', 'New', 'Listed', 'Viewings', 'Under offer', 'Closed'),
    SALES,
    board('🔑', 'Tenants', by('Request', 'New', 'Scheduled', 'Solved'), BY_PRIORITY),
    MARKETING,
  ),
  bundle(
    ['Bakery', 'Restaurant', 'Café', 'Bar', 'Catering', 'Hotel'],
    projects('Menu and events', '🍽️', 'Ideas', 'Testing', 'On the menu', 'Retired'),
    STAFF,
    SUPPLIERS,
    EQUIPMENT,
  ),
  bundle(
    ['Online shop', 'Retail store', 'Fashion', 'Wholesale'],
    projects('Products', '🛍️', 'Ideas', 'Sourcing', 'Photos and texts', 'On sale'),
    SUPPLIERS,
    CUSTOMERS,
    MARKETING,
  ),
  bundle(
    ['Accounting', 'Consulting', 'Financial services', 'Insurance', 'Law firm'],
    projects('Clients', '💼', 'First contact', 'Onboarding', 'Active', 'Completed'),
    MEETINGS,
    SALES,
    FINANCES,
  ),
  bundle(
    ['School', 'University', 'Tutoring', 'Online courses', 'Childcare'],
    projects('Courses', '🎓', 'Planning', 'Preparing', 'Running', 'Finished'),
    board('👩‍🏫', 'Students', by('Stage', 'Interested', 'Enrolled', 'Graduated'), BY_PRIORITY),
    MEETINGS,
    MARKETING,
  ),
  bundle(
    ['Medical practice', 'Dental practice', 'Veterinary practice', 'Pharmacy', 'Physiotherapy'],
    projects('Practice projects', '🩺', 'Ideas', 'Planned', 'In progress', 'Done'),
    STAFF,
    SUPPLIERS,
    EQUIPMENT,
  ),
  bundle(
    ['Beauty salon', 'Hairdresser', 'Fitness studio', 'Spa'],
    projects('Offers and classes', '💆', 'Ideas', 'Planned', 'Running', 'Ended'),
    STAFF,
    SUPPLIERS,
    MARKETING,
  ),
  bundle(
    ['Event planning', 'Photography', 'Video production', 'Music', 'Travel agency'],
    projects('Bookings', '🎉', 'Inquiry', 'Booked', 'Preparing', 'Done'),
    SUPPLIERS,
    SALES,
    FINANCES,
  ),
  bundle(
    ['Manufacturing', 'Logistics', 'Car repair', 'Cleaning services', 'Agriculture'],
    projects('Jobs', '🛠️', 'Requested', 'Scheduled', 'In progress', 'Completed'),
    EQUIPMENT,
    SUPPLIERS,
    STAFF,
  ),
  bundle(
    ['Non-profit', 'Association', 'Religious community', 'Public sector', 'Other'],
    projects('Projects', '🌱', 'Ideas', 'Planned', 'In progress', 'Done'),
    board('🙋', 'Volunteers', by('Stage', 'Interested', 'Active', 'Paused'), BY_WEEKDAY),
    MEETINGS,
    FINANCES,
  ),
];
