import { Video } from 'lucide-react';
import type { ReactNode } from 'react';
import './solutionViewData.css';

interface SolutionView {
  /** The same in every language. */
  readonly title: string;
  readonly icon: ReactNode;
}

const createIcon = (name: 'meet' | 'teams' | 'zoom') => (
  <span className={`MeetingSolutionIcon MeetingSolutionIcon--${name}`}>
    <Video aria-hidden />
  </span>
);

const GOOGLE_MEET: SolutionView = { title: 'Google Meet', icon: createIcon('meet') };

/** How the conference services are shown, by the names that the providers use. */
const solutionViewData: ReadonlyMap<string, SolutionView> = new Map([
  ['eventHangout', GOOGLE_MEET],
  ['eventNamedHangout', GOOGLE_MEET],
  ['hangoutsMeet', GOOGLE_MEET],
  ['skypeForBusiness', { title: 'Skype for Business', icon: createIcon('teams') }],
  ['skypeForConsumer', { title: 'Skype for Consumer', icon: createIcon('teams') }],
  ['teamsForBusiness', { title: 'Teams for Business', icon: createIcon('teams') }],
  ['zoom', { title: 'Zoom', icon: createIcon('zoom') }],
]);

/** A provider can offer a service that is not in the list. It is shown by its name. */
export function getSolutionView(solution: string): SolutionView {
  return solutionViewData.get(solution) ?? { title: solution, icon: <Video aria-hidden /> };
}
