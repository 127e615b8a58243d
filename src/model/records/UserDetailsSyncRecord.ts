import { defineRecord } from './defineRecord';
import { field } from './field';
import type { UserSettingsRecord } from './UserSettingsRecord';
import { userFields } from './userFields';

/** A switch of a WhatsApp connection: 1 is on. */
type WhatsappSwitch = number | boolean;

/** The signed-in user as the store keeps it, with connections and settings just as the service sends them. */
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
    /** Ids of the user's workspaces, in their order. */
    currentUserSpaces: field<readonly string[], readonly string[] | null>([], (ids) => ids ?? []),
  },
  { required: ['id'] },
) {}
