/** Marks the templates that a workspace has made itself. */
export const WORKSPACE_TEMPLATES_TAG_ID = 'WORKSPACE_TEMPLATES';

/** The starter boards of a home workspace. */
export const FAMILY_GROCERY_BOARD_TEMPLATE_ID = 'family_templates/en__home_projects.json';
