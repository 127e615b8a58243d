/*
 * Gallery examples of PaneButton with an icon, as a select and disabled, plus
 * TaskCategoryPickerButton, which wraps the select theme.
 */
import { Bell } from 'lucide-react';
import type { GallerySection } from '../../gallery/GallerySection';
import { PaneButton } from './PaneButton';
import { TaskCategoryPickerButton } from './TaskCategoryPickerButton';

export default {
  title: 'PaneButton',
  examples: {
    default: () => <PaneButton icon={<Bell aria-hidden />}>Remind me</PaneButton>,
    select: () => <PaneButton theme="select">Household</PaneButton>,
    disabled: () => (
      <PaneButton disabled icon={<Bell aria-hidden />}>
        Remind me
      </PaneButton>
    ),
    'list picker': () => <TaskCategoryPickerButton taskCategoryName="Allotment" />,
  },
} satisfies GallerySection;
