import { z } from 'zod';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { VelmoAuthError } from '../../model/errors/VelmoAuthError';
import type { AuthDesktop } from './AuthDesktop';
import { UserDetailsChange } from './UserDetailsChange';

const text = z.string();
const flag = z.boolean().optional();
const none = z.tuple([]);
/** The sign-in screens pass an onboarding flag that some providers don't use. */
const ignored = z.tuple([z.unknown().optional()]);
const whatsAppType = z.enum(['personal', 'workspaces']);

/** The session methods that a page may call, with the schema of their arguments. */
export const AUTH_COMMANDS = {
  checkEmail: z.tuple([text]),
  preLoginWithEmail2fa: z.tuple([text, text]),
  login: z.tuple([text, text, flag]),
  login2fa: z.tuple([text, text, text, flag]),
  join: z.tuple([text, text, text, z.object({ token: text, siteKey: text, action: text }).optional(), flag]),
  loginWithToken: z.tuple([text]),
  loginWithGoogle: ignored,
  loginWithFacebook: ignored,
  loginWithApple: none,
  logout: none,
  deleteUser: z.tuple([text, text]),
  forgotPassword: z.tuple([text]),
  completeOnboarding: none,
  refreshUserFromServer: none,
  updateTimeZone: z.tuple([text]),
  updateUserDetails: z.tuple([UserDetailsChange]),
  retryUpdateUserDetails: none,
  sendPhoneVerificationCode: z.tuple([text]),
  verifyCode: z.tuple([text]),
  detachPhone: none,
  // Unknown keys are rejected because the keys become query parameters of the request.
  enableWhatsApp: z.tuple([
    z.strictObject({
      type: whatsAppType,
      reminders: flag,
      userUpdates: flag,
      boardUpdates: flag,
      language: text.optional(),
    }),
  ]),
  disableWhatsApp: z.tuple([whatsAppType]),
  updateWhatsApp: z.tuple([z.object({ isReminders: flag, language: text.optional() })]),
  updateWhatsAppWorkspace: z.tuple([
    z.object({ isReminders: flag, isUserUpdates: flag, isBoardUpdates: flag, language: text.optional() }),
  ]),
} as const satisfies Partial<Record<keyof AuthDesktop, z.ZodType>>;

/** Commands whose result the page doesn't wait for. */
export const AUTH_PLAIN_COMMANDS = {
  revertUpdateUserDetailsUpdate: none,
  dismissRefusedUserDetailsUpdate: none,
  updateCompletedCounter: z.tuple([z.number()]),
} as const satisfies Partial<Record<keyof AuthDesktop, z.ZodType>>;

type Commands = Record<string, z.ZodType>;

/** Validates the name and arguments of a command from a page, then runs it. */
export async function runAuthCommand(
  auth: AuthDesktop,
  commands: Commands,
  payload: unknown,
): Promise<unknown> {
  const { command, parameters = [] } = (payload ?? {}) as { command?: unknown; parameters?: unknown };
  const schema =
    typeof command === 'string' && Object.hasOwn(commands, command) ? commands[command] : undefined;
  const checked = schema?.safeParse(parameters);
  if (!checked?.success) {
    throw new VelmoAuthError(
      AuthStatusCode.INVALID_PARAMATER,
      `Unknown command or invalid arguments: "${command}"`,
    );
  }
  const operation = auth[command as keyof AuthDesktop] as (...values: unknown[]) => unknown;
  return operation.apply(auth, checked.data as unknown[]);
}
