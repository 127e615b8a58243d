import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { openModal } from '../../kit/modals/openModal';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';

/** What the offered Zaps are for. */
export type ZapierType = 'personal' | 'workspaces';

export async function openZapier(type: ZapierType): Promise<void> {
  const { ZapierModal } = await import('./ZapierModal');
  await openModal(ZapierModal, { type });
}

/** The service asks Slack to add the application to the user's workspace there. */
export function openSlack(): void {
  openNewWindowUrl(`${serviceUrls.TEAMS_INTEGRATION_API_URL}/slack/install`);
}

export function openGmail(): void {
  openNewWindowUrl(`${getOutsideOrigin('gmail')}/marketplace/app/velmo`);
}

export function openChatGpt(): void {
  openNewWindowUrl(`${getOutsideOrigin('chatgpt')}/g/velmo`);
}
