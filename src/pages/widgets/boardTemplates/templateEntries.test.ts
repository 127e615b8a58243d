/*
 * Checks how templates are grouped under tags and how a search narrows those groups. Both tests
 * flatten the groups to `tag/template` strings, so the order of tags and of entries counts too.
 */
import { expect, test } from 'vitest';
import { filterBySearchTerm, groupTemplates, type TemplateGroup } from './templateEntries';

const texts = (title: string, keywords = '') => ({
  title,
  desc: `About ${title}`,
  keywords,
  templateDataKey: title,
});
/**
 * Only the first template has German texts and two tags. The second must prefer English to its
 * default, and the third has nothing but a default.
 */
const TEMPLATES = [
  {
    id: '1',
    tags: ['POPULAR', 'HOME'],
    localizedData: { de: texts('Garten'), en: texts('Garden', 'roses') },
  },
  { id: '2', tags: ['WORK'], localizedData: { en: texts('Hiring'), default: texts('Unused') } },
  { id: '3', tags: ['POPULAR'], localizedData: { default: texts('Launch') } },
];
const TAGS = ['Popular', 'Work', 'Home'].map((title) => ({
  id: title.toUpperCase(),
  localizedData: { en: { title } },
}));

const summarize = (groups: readonly TemplateGroup[]) =>
  groups.flatMap(({ title, entries }) => entries.map((entry) => `${title}/${entry.title}`));

test("lists the team's tags first, and falls back from the language to English and the default", () => {
  // 'UNKNOWN' matches no tag and is dropped, while Popular follows because it isn't preferred.
  const groups = groupTemplates(TEMPLATES, TAGS, 'de', ['HOME', 'UNKNOWN', 'WORK']);
  expect(summarize(groups)).toEqual(['Home/Garten', 'Work/Hiring', 'Popular/Garten', 'Popular/Launch']);
});

// 'work' matches by tag title alone. In 'launch roses' each word fits a different template, so
// none is left.
test.each([
  ['ROSES ', ['Popular/Garden', 'Home/Garden']],
  ['work', ['Work/Hiring']],
  ['launch about', ['Popular/Launch']],
  ['launch roses', []],
])('searching for "%s" finds %j', (text, expected) => {
  expect(summarize(filterBySearchTerm(groupTemplates(TEMPLATES, TAGS, 'en'), text))).toEqual(expected);
});
