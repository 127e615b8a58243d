/** The commands of a text field's menu, under the names that Chromium gives them. */
const TEXT_FIELD_COMMANDS = ['cut', 'copy', 'paste', 'selectAll'] as const;
export type TextFieldCommand = (typeof TEXT_FIELD_COMMANDS)[number];

export function isTextFieldCommand(value: unknown): value is TextFieldCommand {
  return (TEXT_FIELD_COMMANDS as readonly unknown[]).includes(value);
}
