/*
 * Maps each supported service to a small inline SVG drawing and renders it at the wanted size. The
 * drawings are built once when the module loads and shared by all icons. They contain no ids, so
 * the same mark can appear several times on a page without clashes.
 */
import type { ReactNode } from 'react';
import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';

/**
 * The record of drawings below is keyed by this union, so a name added here or to ExternalProvider
 * fails type checking until it has a drawing.
 */
export type Integration = ExternalProvider | 'slack' | 'gmail' | 'whatsapp' | 'zapier' | 'zoom' | 'chatgpt';

/**
 * Fills or strokes the light details of several marks. SVG paints in document order, so these
 * shapes must come after the coloured shape that they lie on.
 */
const WHITE = '#fff';

// Simplified marks. Their brand colours are fixed, so they don't use theme tokens.
const ICONS: Readonly<Record<Integration, ReactNode>> = {
  trello: (
    <>
      <rect x="2" y="2" width="20" height="20" rx="4" fill="#1868db" />
      <rect x="5.500" y="5.500" width="5" height="12" rx="1.500" fill={WHITE} />
      <rect x="13.500" y="5.500" width="5" height="7.500" rx="1.500" fill={WHITE} />
    </>
  ),
  asana: (
    <g fill="#f06a6a">
      <circle cx="12" cy="7" r="4.500" />
      <circle cx="6.500" cy="16.500" r="4.500" />
      <circle cx="17.500" cy="16.500" r="4.500" />
    </g>
  ),
  clickup: (
    <g fill="none" strokeWidth="3.500" strokeLinecap="round" strokeLinejoin="round">
      <path d="m5.500 10 6.500-5.500 6.500 5.500" stroke="#f65fd3" />
      <path d="M4.500 16c4 5 11 5 15 0" stroke="#7b5cf5" />
    </g>
  ),
  monday: (
    <g strokeWidth="4.500" strokeLinecap="round">
      <path d="m4 16 4-8" stroke="#f62b54" />
      <path d="m11 16 4-8" stroke="#fc0" />
      <path d="M20 15.800v.2" stroke="#00ca72" />
    </g>
  ),
  todoist: (
    <>
      <rect x="2" y="2" width="20" height="20" rx="4" fill="#de4c4a" />
      <path
        d="m5.500 8.500 4 2 9-4.500M5.500 13l4 2 9-4.500M5.500 17.500l4 2 9-4.500"
        fill="none"
        stroke={WHITE}
        strokeWidth="1.800"
      />
    </>
  ),
  jira: (
    <>
      <path d="M12 2 22 12 12 22 2 12z" fill="#1868db" />
      <path d="m12 8.500 3.500 3.500-3.500 3.500L8.500 12z" fill={WHITE} />
    </>
  ),
  slack: (
    <g strokeWidth="3.600" strokeLinecap="round">
      <path d="M9 4v5.500" stroke="#36c5f0" />
      <path d="M14.500 9H20" stroke="#2eb67d" />
      <path d="M15 14.500V20" stroke="#ecb22e" />
      <path d="M4 15h5.500" stroke="#e01e5a" />
    </g>
  ),
  gmail: (
    <>
      <rect x="2" y="4.500" width="20" height="15" rx="2.500" fill="#dfe5ec" />
      <path d="m3.500 6.500 8.500 7 8.500-7" fill="none" stroke="#ea4335" strokeWidth="2.600" />
    </>
  ),
  whatsapp: (
    <>
      <path d="M12 2a10 10 0 1 1-4.800 18.800L2 22l1.300-5A10 10 0 0 1 12 2z" fill="#1fa855" />
      <path
        d="M8 7.500c-.8 4 4 9 8.300 8.800l1-2.600-2.700-1.200-1.300 1.300c-1.400-.6-2.300-1.600-2.900-2.900l1.200-1.300-1.100-2.700z"
        fill={WHITE}
      />
    </>
  ),
  zapier: (
    <path
      d="M12 3v18M3 12h18M5.600 5.600l12.800 12.800M18.400 5.600 5.600 18.400"
      fill="none"
      stroke="#ff4f00"
      strokeWidth="3"
    />
  ),
  zoom: (
    <>
      <rect x="2" y="2" width="20" height="20" rx="6" fill="#0b5cff" />
      <rect x="5.500" y="8" width="8.500" height="8" rx="2" fill={WHITE} />
      <path d="m15 11 3.500-2.500v7L15 13z" fill={WHITE} />
    </>
  ),
  chatgpt: (
    <g fill="none" stroke="#10a37f" strokeWidth="2">
      {[0, 60, 120].map((angle) => (
        <ellipse key={angle} cx="12" cy="12" rx="9" ry="4.500" transform={`rotate(${angle} 12 12)`} />
      ))}
    </g>
  ),
};

/** The mark of a third-party service. */
export function IntegrationIcon({ name, size = 18 }: { name: Integration; size?: number }) {
  // Drawings use a 24 by 24 grid whatever the size. At the default size of 18 the scale is 0.75,
  // so a stroke of 2 comes out 1.5 pixels wide. Coordinates in new drawings must fit the grid, or
  // they are cut off at the edge. The image is hidden from assistive technology, so the service's
  // name has to come from text or a label next to the icon.
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" aria-hidden="true">
      {ICONS[name]}
    </svg>
  );
}
