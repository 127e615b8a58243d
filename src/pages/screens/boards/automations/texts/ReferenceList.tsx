/*
 * Turns references into the current names of their records and joins them into a translated list.
 * The component for each kind subscribes to its record through an atom, so a renamed record shows
 * its new name without a change to the automation. The fallback of the reference appears when the
 * record is gone.
 */
import { useAtomValue } from 'jotai';
import type { ReactNode } from 'react';
import { FormattedList } from '../../../../../i18n/FormattedList';
import type { AutomationEntityRef } from '../../../../data/automations/BoardAutomation';
import { boardMemberSelectors } from '../../../../data/members/memberSelectors';
import { cacheTaxonomy } from '../../../../data/store/cacheTaxonomy';
import { tagSelectors } from '../../../../data/tags/tagSelectors';
import './ReferenceList.css';

/** What a reference of an automation refers to. */
export type EntityKind = 'section' | 'tag' | 'member';

interface EntityProps extends AutomationEntityRef {
  boardId: string;
}

/**
 * Sections are found by id alone, so the boardId that ReferenceList passes to every kind is not
 * used here.
 */
function Section({ id, fallback }: Omit<EntityProps, 'boardId'>) {
  return useAtomValue(cacheTaxonomy.section.byId(id))?.name || fallback;
}

function BoardTag({ boardId, id, fallback }: EntityProps) {
  const tag = useAtomValue(tagSelectors.byBoardId(boardId)).find((other) => other.id === id);
  return <span className="ReferenceList__tag u-cut">{tag?.name || fallback}</span>;
}

/**
 * An empty name or email counts as missing, because || skips empty strings.
 */
function BoardMember({ boardId, id, fallback }: EntityProps) {
  const member = useAtomValue(boardMemberSelectors.asMap(boardId)).get(id);
  return member?.name || member?.email || fallback;
}

/**
 * These are components rather than plain functions because they call hooks, and the number of
 * references can change between renders.
 */
const NAMES = { section: Section, tag: BoardTag, member: BoardMember };

interface ReferenceListProps {
  boardId: string;
  kind: EntityKind;
  references: readonly AutomationEntityRef[];
  /** "disjunction" joins the names with "or", "conjunction" with "and". */
  type: 'disjunction' | 'conjunction';
  /** Wraps each name. */
  renderName?: ((name: ReactNode) => ReactNode) | undefined;
}

/** The current names of the referenced records, as part of a sentence. */
export function ReferenceList({ boardId, kind, references, type, renderName }: ReferenceListProps) {
  const Name = NAMES[kind];
  const renderReference = (reference: AutomationEntityRef) => (
    <bdi className="ReferenceList__name" data-private="lipsum">
      <Name boardId={boardId} {...reference} />
    </bdi>
  );
  // Names are wrapped before they are joined, so the words between them stay outside the slots.
  const names = references.map((reference) => {
    const name = renderReference(reference);
    return renderName ? renderName(name) : name;
  });
  return <FormattedList value={names} type={type} style="long" />;
}
