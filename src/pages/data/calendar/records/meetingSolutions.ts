import type { CalendarConferenceRecord } from './CalendarEventRecord';

export interface MeetingSolution {
  readonly name: string;
  readonly regex: RegExp;
}

/** The links by which a video meeting is recognized in the text of an event. */
export const MEETING_SOLUTIONS = {
  hangouts: { name: 'Hangouts Meet', regex: /https:\/\/meet\.google\.com\/\w+-\w+-\w+/i },
  // Only the characters of a host name may come before the domain. Otherwise a link to another site that
  // contains the domain in its path would be offered as a meeting. The second form is the local service's.
  zoom: {
    name: 'Zoom',
    regex:
      /https:\/\/(?:[\w-]+\.)*zoom\.us\/j\/\w+(?:\?[\w=&%+.-]*[\w=])?|http:\/\/127\.0\.0\.1:\d+\/outside\/zoom\/j\/\d+/i,
  },
  msTeams: {
    name: 'Microsoft Teams',
    regex:
      /https:\/\/teams\.live\.com\/meet\/\w+(?:\?[\w=&]+)?|https:\/\/teams\.microsoft\.com\/l\/meetup-join\/[\w%.-]+\/\w+\?[\w+%.\-=&]+/i,
  },
  webex: { name: 'webex', regex: /https:\/\/(?:[\w-]+\.)+webex\.com\/[\w/.]+\?[\w=&%+.-]*[\w=]/i },
  faceTime: {
    name: 'FaceTime',
    regex: /https:\/\/facetime\.apple\.com\/\w+#\w=\w(?:&amp;|&)p=\w+(?:&amp;|&)k=[\w+|%.\-=&]{2,}/i,
  },
} as const satisfies Record<string, MeetingSolution>;

/** In the order in which they are tried. */
export const MEETING_SOLUTIONS_LIST: readonly MeetingSolution[] = Object.values(MEETING_SOLUTIONS);

/** Returns the first meeting link, looking for every service in one text before going on to the next. */
export function findConference(
  ...texts: readonly (string | null | undefined)[]
): CalendarConferenceRecord | null {
  for (const text of texts) {
    if (!text) continue;
    for (const { name, regex } of MEETING_SOLUTIONS_LIST) {
      const [uri] = regex.exec(text) ?? [];
      if (uri) return { solutionName: name, entries: [{ type: 'video', label: uri, uri, pin: null }] };
    }
  }
  return null;
}
