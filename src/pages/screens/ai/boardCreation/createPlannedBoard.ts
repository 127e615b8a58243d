import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { BoardPlan } from '../../../data/ai/aiRequests';
import type { MultipleBoardsBody } from '../../../data/boards/boardCreationRequests';

function addPositions<Item>(items: readonly Item[]): (Item & { position: string })[] {
  let position: string | null = null;
  return items.map((item) => {
    position = Positioning2.getNewLast(position);
    return { ...item, position };
  });
}

/** Turns a plan into the board to create. The IDs make it safe to send the same board again after an error. */
export function createPlannedBoard(
  { name, emoji, sections }: BoardPlan,
  position: string,
): MultipleBoardsBody['boards'][number] {
  const planned = addPositions(sections).map((section) => ({ ...section, id: createGlobalModelId('uuid4') }));
  return {
    id: createGlobalModelId('uuid4'),
    name,
    emoji,
    position,
    sections: planned.map(({ id, name, position }) => ({ id, name, position })),
    cards: planned.flatMap(({ id: sectionId, cards }) =>
      addPositions(cards.map((name) => ({ id: createGlobalModelId('uuid4'), sectionId, name }))),
    ),
  };
}
