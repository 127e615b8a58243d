import { z } from 'zod';
import type { Service } from '../Service';

const SMART_CARDS = [
  {
    card_id: 'plan-your-day',
    image_url: '',
    title: 'Plan your day in a minute',
    subtitle: 'My Day suggests what is due, what is late and what you left yesterday.',
    action_text: 'Open My Day',
    action_link: '/ul?action=openmyday',
    avatar_image_url: '',
  },
];

/** Public routes for smart cards, remote configuration and analytics events (which are discarded). */
export function addContentRoutes(service: Service): void {
  const { routes, settings } = service;
  const anything = z.unknown();

  routes.open('GET', '/content/smart_cards', anything, () =>
    SMART_CARDS.map((card) => ({ ...card, action_link: `${service.origin}/web${card.action_link}` })),
  );

  routes.open('GET', '/content/remote_config', anything, () => settings.remoteConfig);

  routes.open('POST', '/content/analytics', anything, () => ({}));
}
