import { UserDetailsRecord } from '../../model/records/UserDetailsRecord';

interface WhatsAppDto {
  isReminders?: unknown;
  isUserUpdates?: unknown;
  isBoardUpdates?: unknown;
  language?: string | null;
}

/** The signed-in user as returned by the service. */
export interface UserDto {
  creationDate: number;
  email: string;
  googleAvatarUrl: string | null;
  id: string;
  idSalt: string | null;
  name: string | null;
  profilePicture: string | null;
  onBoardingPending: boolean;
  timezone: string | null;
  verifiedPhoneNumber: string | null;
  whatsapp: WhatsAppDto | null;
  workspaceWhatsapp: WhatsAppDto | null;
  completedCounter?: number | null;
  firstDayOfWeek: UserDetailsRecord['firstDayOfWeek'];
  webConfig: UserDetailsRecord['webConfig'];
  myDayConfig: UserDetailsRecord['myDayConfig'];
  myDaySuggestionFilters: UserDetailsRecord['myDaySuggestionFilters'];
}

/** `GET /me` returns a switch as a number. A synced user record may contain a boolean. */
const isOn = (value: unknown) => value === 1 || value === true;

export function mapUserWhatsApp(value: WhatsAppDto | null | undefined) {
  return value ? { isReminders: isOn(value.isReminders), language: value.language ?? 'en' } : null;
}

export function mapUserWorkspaceWhatsApp(value: WhatsAppDto | null | undefined) {
  if (!value) return null;
  return {
    isReminders: isOn(value.isReminders),
    isUserUpdates: isOn(value.isUserUpdates),
    isBoardUpdates: isOn(value.isBoardUpdates),
    language: value.language ?? 'en',
  };
}

export function getUserDetailsFromUserDto(user: UserDto): UserDetailsRecord {
  const { name, whatsapp, workspaceWhatsapp, webConfig, myDayConfig, myDaySuggestionFilters, ...same } = user;
  return UserDetailsRecord.create({
    ...same,
    name: name || '',
    whatsapp: mapUserWhatsApp(whatsapp),
    workspaceWhatsapp: mapUserWorkspaceWhatsApp(workspaceWhatsapp),
    // Omit null values so that the record's defaults apply.
    ...(webConfig && { webConfig }),
    ...(myDayConfig && { myDayConfig }),
    ...(myDaySuggestionFilters && { myDaySuggestionFilters }),
  });
}
