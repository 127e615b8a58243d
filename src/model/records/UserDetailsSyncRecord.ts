import { defineRecord } from './defineRecord';
import { field } from './field';
import type { UserSettingsRecord } from './UserSettingsRecord';
import { userFields } from './userFields';

/** A WhatsApp option, where 1 or true means enabled. */
type WhatsappSwitch = number | boolean;

/** The signed-in user as held by the store. Connections and settings keep the service's format. */
export class UserDetailsSyncRecord extends defineRecord(
  'UserDetailsSyncRecord',
  {
    ...userFields,
    whatsapp: field<{ readonly isReminders: WhatsappSwitch; readonly language?: string } | null>(null),
    workspaceWhatsapp: field<{
      readonly isReminders: WhatsappSwitch;
      readonly isUserUpdates: WhatsappSwitch;
      readonly isBoardUpdates: WhatsappSwitch;
      readonly language?: string;
    } | null>(null),
    webConfig: field<Readonly<Partial<UserSettingsRecord>> | null>(null),
    /** The IDs of the user's workspaces, in order. */
    currentUserSpaces: field<readonly string[], readonly string[] | null>([], (ids) => ids ?? []),
  },
  { required: ['id'] },
) {}
