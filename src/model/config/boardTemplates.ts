/** The tag of templates that a workspace created itself. */
export const WORKSPACE_TEMPLATES_TAG_ID = 'WORKSPACE_TEMPLATES';

/** The template for the initial boards of a family workspace. */
export const FAMILY_GROCERY_BOARD_TEMPLATE_ID = 'family_templates/en__home_projects.json';
