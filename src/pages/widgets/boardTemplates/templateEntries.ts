import { uniq } from 'es-toolkit';
import type { BoardTemplate, BoardTemplateTag } from '../../data/boards/boardTemplateRequests';
import { normalizeText } from '../../kit/utils/normalizeText';

export const POPULAR_TAG_ID = 'POPULAR';

/** A template with its texts in the language of the interface. */
export type TemplateEntry = ReturnType<typeof toTemplateEntry>;

/** The templates that are listed under one tag. */
export interface TemplateGroup {
  readonly tagId: string;
  readonly title: string;
  readonly entries: readonly TemplateEntry[];
}

/** Falls back to English and then to the default entry. */
export function getTemplateLocalizedContent<Content>(
  { localizedData }: { readonly localizedData: Readonly<Record<string, Content>> },
  language: string,
): Content | undefined {
  return localizedData[language] ?? localizedData.en ?? localizedData.default;
}

export function toTemplateEntry(template: BoardTemplate, language: string) {
  const content = getTemplateLocalizedContent(template, language);
  return {
    template,
    title: content?.title ?? '',
    description: content?.desc ?? '',
    imageUrl: content?.imageUrl,
    darkImageUrl: content?.darkImageUrl,
    templateDataKey: content?.templateDataKey,
    keywords: [content?.keywords ?? []].flat(),
  };
}

/** Lists the templates under each of their tags. The preferred tags come first, in the given order. */
export function groupTemplates(
  templates: readonly BoardTemplate[],
  tags: readonly BoardTemplateTag[],
  language: string,
  preferredTagIds: readonly string[] = [],
): TemplateGroup[] {
  const entries = templates.map((template) => toTemplateEntry(template, language));
  const preferred = preferredTagIds.flatMap((id) => tags.find((tag) => tag.id === id) ?? []);
  return uniq([...preferred, ...tags]).map((tag) => ({
    tagId: tag.id,
    title: getTemplateLocalizedContent(tag, language)?.title ?? tag.id,
    entries: entries.filter(({ template }) => template.tags.includes(tag.id)),
  }));
}

/**
 * Keeps the templates whose title, description, keywords or tag titles contain every word of the search text.
 */
export function filterBySearchTerm(groups: readonly TemplateGroup[], searchText: string): TemplateGroup[] {
  const words = normalizeText(searchText).split(/\s+/);
  const tagTitles = new Map(groups.map(({ tagId, title }) => [tagId, title]));
  const matches = ({ title, description, keywords, template }: TemplateEntry) => {
    const texts = [title, description, ...keywords, ...template.tags.map((id) => tagTitles.get(id))];
    const text = normalizeText(texts.join(' '));
    return words.every((word) => text.includes(word));
  };
  return groups.map((group) => ({ ...group, entries: group.entries.filter(matches) }));
}

/** Identifies one card of the browser. A template has a card under each of its tags. */
export function getTemplateCardKey(tagId: string, { template }: TemplateEntry): string {
  return `${tagId}/${template.id}`;
}
