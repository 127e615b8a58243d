import { Check, X } from 'lucide-react';

/** It worked. */
export const PositiveIconLarge = () => <Check style={{ inlineSize: 48, blockSize: 48 }} />;

/** It failed, or was declined. */
export const NegativeIcon = () => <X style={{ inlineSize: 24, blockSize: 24 }} />;
