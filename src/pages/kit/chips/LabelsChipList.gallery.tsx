import { useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { LabelsChipList, type LabelsChipListProps } from './LabelsChipList';

const LABELS = [
  { id: '1', name: 'Glaze', color: '#2dc2a8' },
  { id: '2', name: 'Firing', color: '#fd7a4c' },
  { id: '3', name: 'Everything that has to wait for the new shelves', color: '#9940de' },
];

function Example(props: Partial<LabelsChipListProps>) {
  const [labels, setLabels] = useState(LABELS);
  return (
    <LabelsChipList
      {...props}
      labels={labels}
      onDeleteLabelClick={(id) => setLabels((current) => current.filter((label) => label.id !== id))}
      onAddLabelClick={() => setLabels(LABELS)}
    />
  );
}

export default {
  title: 'LabelsChipList',
  examples: {
    rest: () => <Example />,
    disabled: () => <Example disabled />,
    'whole list is clickable': () => <Example theme="new" />,
  },
} satisfies GallerySection;
