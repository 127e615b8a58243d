import { Check, X } from 'lucide-react';

/** Indicates success. */
export const PositiveIconLarge = () => <Check style={{ inlineSize: 48, blockSize: 48 }} />;

/** Indicates a failure or a declined request. */
export const NegativeIcon = () => <X style={{ inlineSize: 24, blockSize: 24 }} />;
