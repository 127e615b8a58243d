/*
 * Two kinds of drag share one drag area here: a component from the list is added to the form, and
 * a question already in the form is moved. They are told apart by the `component` in the drag
 * data, which draggable components set and sortable questions don't. That decides how the drop
 * target is found, what is drawn under the pointer and which callback runs at the end. The
 * draggable and droppable parts must be rendered inside the context component, and the layout
 * itself is changed by its owner through the callbacks.
 */
import {
  type CollisionDetection,
  closestCenter,
  type DragEndEvent,
  rectIntersection,
  useDraggable,
  useDroppable,
} from '@dnd-kit/core';
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../../i18n/useI18n';
import type { BoardFormField } from '../../../../data/forms/BoardForm';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { DragArea } from '../../../../kit/drag/DragArea';
import { DragLayer } from '../../../../kit/drag/DragLayer';
import { measuringConfig } from '../../../../kit/drag/dragDefaults';
import { classNames } from '../../../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../../../kit/utils/ignoreDoubleClick';
import { getQuestionIcon } from '../questions/questionKinds';
import type { FormComponent } from './useFormComponents';
import './FormDragContext.css';

/**
 * Shares one id space with the questions. As no question in the layout has this id, a lookup of it
 * gives -1, which `drop` reads as the end of the form.
 */
const END_ZONE_ID = 'droppable-field-container';

/** A component goes where it covers most. A question changes places with the nearest other question. */
const detectCollisions: CollisionDetection = (options) =>
  options.active.data.current?.component
    ? rectIntersection(options)
    : closestCenter({
        ...options,
        droppableContainers: options.droppableContainers.filter(({ id }) => id !== END_ZONE_ID),
      });

interface FormDragContextProps {
  layout: readonly BoardFormField[];
  /**
   * `index` runs from 0 to `layout.length`, the latter meaning after the last question.
   */
  onAdd: (component: FormComponent, index: number) => void;
  /**
   * `index` is the place, in the layout before the move, of the question that was dropped on.
   */
  onMove: (question: BoardFormField, index: number) => void;
  children: ReactNode;
}

/** Lets the user drag components into the form, and its questions to other places. */
export function FormDragContext({ layout, onAdd, onMove, children }: FormDragContextProps) {
  // Set while a component is dragged, and null while a question is, so the drag layer stays empty
  // for questions, which move in their own row.
  const [component, setComponent] = useState<FormComponent | null>(null);

  // With questions a, b and c, a component dropped on b gives `onAdd(component, 1)`, and on the
  // end zone the -1 becomes 3. Question a dropped on c gives `onMove(a, 2)`. A drop outside every
  // target changes nothing.
  const drop = ({ active, over }: DragEndEvent) => {
    // This clears the state for the next render. The `component` read below is still the dragged
    // one from this render.
    setComponent(null);
    if (!over) return;
    const index = layout.findIndex(({ id }) => id === over.id);
    const question = layout.find(({ id }) => id === active.id);
    if (component) onAdd(component, index === -1 ? layout.length : index);
    else if (question && index !== -1) onMove(question, index);
  };
  return (
    <DragArea
      collisionDetection={detectCollisions}
      measuring={measuringConfig}
      onDragStart={({ active }) => setComponent(active.data.current?.component ?? null)}
      onDragEnd={drop}
      onDragCancel={() => setComponent(null)}
    >
      <SortableContext items={layout.map(({ id }) => id)} strategy={verticalListSortingStrategy}>
        {children}
      </SortableContext>
      <DragLayer dropAnimation={null}>
        {component && <GenericComponentOutline component={component} />}
      </DragLayer>
    </DragArea>
  );
}

interface SortableQuestionProps {
  id: string;
  isDisabled: boolean;
  /**
   * Receives -1 for up and 1 for down. The row doesn't know its position, so the first question
   * also reports -1 and the last one 1.
   */
  onStep: (step: number) => void;
  /** `onMoveKeyDown` belongs to the question's handle. */
  children: (onMoveKeyDown: (event: KeyboardEvent) => void) => ReactNode;
}

/** Moves a question by dragging, or with the arrow keys on its handle. */
export function SortableQuestion({ id, isDisabled, onStep, children }: SortableQuestionProps) {
  const { setNodeRef, listeners, transform, transition, isDragging, isOver, active } = useSortable({
    id,
    disabled: isDisabled,
  });
  const node = useRef<HTMLLIElement | null>(null);
  const moveWithKeys = (event: KeyboardEvent) => {
    // Other keys give undefined and keep their normal effect.
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!step) return;
    event.preventDefault();
    const handle = event.currentTarget as HTMLElement;
    // React has to put the row in its new place before the next lines run. With an ordinary,
    // deferred update, they would focus and scroll to the row at its old place, and the later move
    // could take the focus away again.
    flushSync(() => onStep(step));
    // Moving the row in the document has taken the focus away.
    handle.focus();
    node.current?.scrollIntoView({ block: 'nearest' });
  };
  // The row follows the vertical part of the drag alone, in whole pixels: a `y` of 12.6 gives `0
  // 13px`. As the offset is written to `translate`, the transition has to name that property too,
  // or it would not animate.
  return (
    <li
      ref={(element) => {
        node.current = element;
        setNodeRef(element);
      }}
      className={classNames(
        'SortableQuestion',
        isDragging && 'SortableQuestion--isDragging',
        isOver && !!active?.data.current?.component && 'SortableQuestion--isTarget',
      )}
      style={{
        translate: transform ? `0 ${Math.round(transform.y)}px` : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      {...(!isDisabled && listeners)}
    >
      {children(moveWithKeys)}
    </li>
  );
}

/** The area below the questions, where a dropped component becomes the last question. */
export function DroppableFieldContainer() {
  const { formatMessage } = useI18n();
  // `isOver` can be true for a dragged component but not for a question, since `detectCollisions`
  // leaves this zone out when questions are sorted.
  const { setNodeRef, isOver } = useDroppable({ id: END_ZONE_ID });
  return (
    <div
      ref={setNodeRef}
      className={classNames('DroppableFieldContainer', isOver && 'DroppableFieldContainer--isTarget')}
    >
      {formatMessage('BoardFormEditor.droppableFieldContainer.text')}
    </div>
  );
}

interface DraggableComponentProps {
  component: FormComponent;
  isDisabled: boolean;
  /** Called on a click, which needs no dragging. */
  onAdd: () => void;
}

export function DraggableComponent({ component, isDisabled, onAdd }: DraggableComponentProps) {
  // The `component` in `data` is what marks this drag as an addition for `detectCollisions` and
  // `onDragStart`.
  const { setNodeRef, listeners } = useDraggable({
    id: component.key,
    data: { component },
    disabled: isDisabled,
  });
  const add = () => {
    // The next component moves to this place.
    ignoreDoubleClick();
    onAdd();
  };
  return (
    <li ref={setNodeRef}>
      <BareButton className="DraggableComponent" disabled={isDisabled} onClick={add} {...listeners}>
        <GenericComponentOutline component={component} />
      </BareButton>
    </li>
  );
}

/**
 * Drawn both in the list and under the pointer, so the dragged copy looks like its source. A
 * component without an icon shows just its name.
 */
function GenericComponentOutline({ component }: { component: FormComponent }) {
  const Icon = getQuestionIcon(component);
  return (
    <span className="GenericComponentOutline">
      <span className="u-cut" dir="auto">
        {component.name}
      </span>
      {Icon && <Icon aria-hidden />}
    </span>
  );
}
