/*
 * Builds the XML of a Windows toast with a snooze time selection and the system's snooze and
 * dismiss actions, escaping the caller's texts before it joins the parts.
 */
import { escape as escapeXml } from 'es-toolkit';

export interface SnoozeOption {
  label: string;
  minutes: number;
}

/** Windows labels the two actions and performs them itself, without notifying the application. */
export function getWindowsToastTemplate({
  title,
  body,
  timeOptions,
}: {
  title: string;
  body: string | undefined;
  timeOptions: readonly SnoozeOption[];
}): string {
  // The input's id must match hint-inputId of the snooze action. A selection's id is its number of
  // minutes, so 5 minutes gives id 5, and the first option is preselected.
  return [
    '<toast><visual><binding template="ToastGeneric">',
    `<text hint-maxLines="1">${escapeXml(title)}</text>`,
    body ? `<text>${escapeXml(body)}</text>` : '',
    '</binding></visual><actions>',
    `<input id="snoozeTime" type="selection" defaultInput="${timeOptions[0]?.minutes}">`,
    ...timeOptions.map(({ label, minutes }) => `<selection id="${minutes}" content="${escapeXml(label)}"/>`),
    '</input>',
    '<action activationType="system" arguments="snooze" hint-inputId="snoozeTime" content=""/>',
    '<action activationType="system" arguments="dismiss" content=""/>',
    '</actions></toast>',
  ].join('');
}
