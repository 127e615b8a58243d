import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import type { BoardPlan } from '../../../data/ai/aiRequests';
import type { MultipleBoardsBody } from '../../../data/boards/boardCreationRequests';
import { addPositions } from '../../../data/updates/addPositions';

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
