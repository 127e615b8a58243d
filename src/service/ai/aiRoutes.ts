/*
 * Answers requests for suggestions, board plans and voice tasks with prepared texts. The words of
 * the user's text select a topic, whose items are then filtered for suggestions or grouped into
 * sections for a plan. Routes whose input names a space first check that its AI features are on.
 * The voice route uses no topic: it measures the audio and takes its answer from a queue in the
 * settings.
 */
import { z } from 'zod';
import { requireSpace } from '../boards/access';
import { forbidden, ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { SAMPLE_TOPICS, type SampleTopic } from './sampleTopics';

const MAX_SUGGESTIONS = 5;
const AUDIO_TYPE = 'audio/pcm;rate=16000';
/** 30 seconds of 16-bit samples. */
const MAX_AUDIO_BYTES = 30 * 16_000 * 2;

const text = z.string().max(10_000);
const Items = z.object({ language: z.string(), title: text, existingItems: z.array(text) });
const BoardDescription = z.object({ language: z.string(), spaceId: z.string(), description: text });
/**
 * The byte limit stands for a duration only at this sample rate, so no other type is accepted.
 */
const Utterance = z.object({
  language: z.string(),
  mimeType: z.literal(AUDIO_TYPE),
  chunks: z.array(z.base64().min(1)).min(1),
  timezone: z.string(),
});

/**
 * The AI assistants. This service has no language model: it takes its texts from `SAMPLE_TOPICS`, and marks
 * every response with `isSample` so that the client can say so. Nothing is stored.
 */
export function addAiRoutes({ routes, settings }: Service): void {
  routes.signedIn('POST', '/me/ai/subtasks', Items, suggestItems);
  routes.signedIn('POST', '/me/ai/list_tasks', Items, suggestItems);

  const ChecklistItems = Items.extend({ spaceId: z.string(), checklistName: text });
  routes.signedIn('POST', '/me/ai/checklist_items', ChecklistItems, (input, changes) => {
    requireAiFeatures(changes, input.spaceId);
    // A keyword in either text can select the topic: the checklist "Packing" of the card "Summer
    // trip" is looked up as "Packing Summer trip".
    return suggestItems({ ...input, title: `${input.checklistName} ${input.title}` });
  });

  routes.signedIn('POST', '/me/ai/board_organizations', BoardDescription, (input, changes) => {
    requireAiFeatures(changes, input.spaceId);
    return { isSample: true, organizations: findTopic(input.description)?.organizations ?? [] };
  });

  const BoardPlan = BoardDescription.extend({ organization: text });
  routes.signedIn('POST', '/me/ai/board_plan', BoardPlan, (input, changes) => {
    requireAiFeatures(changes, input.spaceId);
    const topic = findTopic(input.description);
    const sections = planSections(topic, input.organization);
    return { isSample: true, name: topic?.name ?? 'New board', emoji: topic?.emoji ?? '📋', sections };
  });

  routes.signedIn('POST', '/me/ai/voice', Utterance, ({ chunks }) => {
    // This is the size after decoding: `AAAA` counts as 3 bytes.
    const size = chunks.reduce((total, chunk) => total + Buffer.byteLength(chunk, 'base64'), 0);
    if (size > MAX_AUDIO_BYTES) throw new ServiceError(400, 'The utterance is longer than 30 seconds');
    // Each queued answer serves one request. The size check comes first, so an utterance that is
    // too long doesn't use one up.
    const tasks = settings.voiceTasks.shift();
    return { tasks: tasks ?? [{ title: "Sample task (the local service can't recognise speech)" }] };
  });
}

function requireAiFeatures(changes: RecordChanges, spaceId: string): void {
  if (!requireSpace(changes, spaceId).data.aiFeaturesEnabled) throw forbidden();
}

function findTopic(description: string): SampleTopic | undefined {
  // A text without letters gives null here, which makes an empty set and so finds no topic.
  const words = new Set(description.toLowerCase().match(/\p{L}+/gu));
  return SAMPLE_TOPICS.find(({ keywords }) => keywords.some((keyword) => words.has(keyword)));
}

function suggestItems({ title, existingItems }: z.output<typeof Items>) {
  const existing = new Set(existingItems.map((item) => item.trim().toLowerCase()));
  const items = findTopic(title)?.items.map(([item]) => item) ?? [];
  // Existing items are removed before the cut, or they would take up some of the five places.
  const suggestions = items.filter((item) => !existing.has(item.toLowerCase())).slice(0, MAX_SUGGESTIONS);
  return { isSample: true, suggestions };
}

/** The user's own way to organize a board is split at commas into sections without cards. */
function planSections(topic: SampleTopic | undefined, organization: string) {
  // An item is a list of its text followed by one section name per organization, so organization 0
  // is found at index 1.
  const column = topic?.organizations.indexOf(organization) ?? -1;
  if (!topic || column === -1) {
    const names = organization.split(',').map((name) => name.trim());
    return names.filter(Boolean).map((name) => ({ name, cards: [] }));
  }
  // The set keeps the order in which the items first mention each section.
  const names = new Set(topic.items.map((item) => item[column + 1] ?? ''));
  return Array.from(names, (name) => ({
    name,
    cards: topic.items.filter((item) => item[column + 1] === name).map(([item]) => item),
  }));
}
