import { z } from 'zod';
import type { Service } from '../Service';

const SUNRISE = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 336 96">
<style>
svg { --sky: #dcebfd; --outer: #9cc8f8; --inner: #eaeff5; --sun: #ffa23a }
@media (prefers-color-scheme: dark) { svg { --sky: #10243c; --outer: #28527f; --inner: #171d24; --sun: #f09c42 } }
</style>
<rect width="336" height="96" fill="var(--sky)"/>
<circle cx="168" cy="96" r="166" fill="var(--outer)"/>
<circle cx="168" cy="96" r="112" fill="var(--inner)"/>
<circle cx="168" cy="96" r="54" fill="var(--sun)"/>
</svg>`;

const SMART_CARDS = [
  {
    card_id: 'plan-your-day',
    image_url: `data:image/svg+xml,${encodeURIComponent(SUNRISE)}`,
    title: 'Plan your day in a minute',
    subtitle: 'My Day suggests what to do next',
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
