import type { CalendarConferenceRecord } from '../records/CalendarEventRecord';

/** iCloud has no field for a video meeting, so its link is kept in a block at the end of the description. */
const BLOCK = /----\( ([^)]*) \)----\s*\[([^\]]*)\]\s*(http\S*)\s*---===---/i;

export function appendConferenceData(
  conference: CalendarConferenceRecord | null | undefined,
  description: string,
): string {
  const video = conference?.entries.find(({ type }) => type === 'video');
  if (!conference || !video) return description;
  return [description, '----( video )----', `[${conference.solutionName}]`, video.uri, '---===---'].join(
    '\n',
  );
}

/** Takes all blocks out of a description. The first block for a video becomes the conference. */
export function mapConferenceDataFromDescription(text: string | null | undefined): {
  description: string;
  conference: CalendarConferenceRecord | null;
} {
  let description = text ?? '';
  let conference: CalendarConferenceRecord | null = null;
  for (let match = BLOCK.exec(description); match; match = BLOCK.exec(description)) {
    const [block, type = '', solutionName = '', uri = ''] = match;
    description = description.replace(block, () => '').trim();
    if (conference || !type.toLowerCase().includes('video')) continue;
    const label = uri.replace('https://', '');
    conference = { solutionName, entries: [{ type: 'video', uri, label, pin: null }] };
  }
  return { description, conference };
}
