/*
 * Shows the checkbox in its themes, sizes and states, each as an unchecked and a checked box that
 * share one state, so that a click on either swaps both.
 */
import { type ComponentProps, useState } from 'react';
import type { GallerySection } from '../../kit/gallery/GallerySection';
import { TASK_ITEM_CHECKBOX_TYPE_RESTORE, TaskItemCheckbox } from './TaskItemCheckbox';

function Checkboxes(props: Partial<ComponentProps<typeof TaskItemCheckbox>>) {
  const [isChecked, setIsChecked] = useState(true);
  // The first box shows the opposite of the state, so its report is negated too: a click reports
  // true, which stores false.
  return (
    <>
      <TaskItemCheckbox checked={!isChecked} onClick={(checked) => setIsChecked(!checked)} {...props} />{' '}
      <TaskItemCheckbox checked={isChecked} onClick={setIsChecked} {...props} />
    </>
  );
}

export default {
  title: 'TaskItemCheckbox',
  examples: {
    default: () => <Checkboxes />,
    action: () => <Checkboxes theme="action" />,
    secondary: () => <Checkboxes theme="secondary" />,
    small: () => <Checkboxes size="small" />,
    big: () => <Checkboxes size="big" />,
    mini: () => <Checkboxes size="mini" />,
    restore: () => <Checkboxes type={TASK_ITEM_CHECKBOX_TYPE_RESTORE} />,
    disabled: () => <Checkboxes disabled />,
  },
} satisfies GallerySection;
