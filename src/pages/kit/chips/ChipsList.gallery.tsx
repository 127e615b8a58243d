import { useState } from 'react';
import { isValidEmail } from '../fields/isValidEmail';
import type { GallerySection } from '../gallery/GallerySection';
import { ChipItemV2 } from './ChipItem';
import { ChipsList, type ChipsListProps } from './ChipsList';
import { ChipsListAddKeyCodes } from './chipAddKeys';

function Example({ values: initialValues = [], ...props }: Partial<ChipsListProps>) {
  const [values, setValues] = useState(initialValues);
  return (
    <ChipsList
      placeholder="Add emails, separated by commas or spaces"
      addActionKeys={Object.values(ChipsListAddKeyCodes)}
      validateValue={isValidEmail}
      {...props}
      values={values}
      onAdd={(value) => setValues((current) => [...current, value])}
      onDelete={(value) => setValues((current) => current.filter((other) => other !== value))}
    />
  );
}

const EMAILS = ['ilse@kiln.example', 'tomasz@kiln.example'];

export default {
  title: 'ChipsList',
  examples: {
    empty: () => <Example />,
    filled: () => <Example values={EMAILS} />,
    'with remove buttons': () => (
      <Example values={EMAILS} size="md" renderChip={(props) => <ChipItemV2 {...props} />} />
    ),
    disabled: () => <Example disabled />,
  },
} satisfies GallerySection;
