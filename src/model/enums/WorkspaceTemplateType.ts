/**
 * How much a workspace template includes, from the workflow alone to users as well.
 */
export enum WorkspaceTemplateType {
  WorkflowOnly = 'workflow_only',
  Content = 'content',
  ContentAndUsers = 'content_and_users',
}
