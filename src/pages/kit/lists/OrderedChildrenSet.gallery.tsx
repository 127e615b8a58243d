/*
 * Rotates three keyed rows at an interval while the set goes on showing them in their first order,
 * until the button clears that order and the next rotation renders the new one.
 */
import { useRef, useState } from 'react';
import { BareButton } from '../buttons/BareButton';
import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { Interval } from '../hooks/Interval';
import { OrderedChildrenSet, type OrderedChildrenSetHandle } from './OrderedChildrenSet';

function Rows() {
  const [rows, setRows] = useState(['Glaze', 'Fire', 'Pack']);
  const set = useRef<OrderedChildrenSetHandle>(null);
  // Moves the first row to the end, so Glaze, Fire, Pack becomes Fire, Pack, Glaze.
  const rotate = () => setRows((current) => [...current.slice(1), ...current.slice(0, 1)]);
  return (
    <>
      <OrderedChildrenSet ref={set}>
        {rows.map((row) => (
          <p key={row}>{row}</p>
        ))}
      </OrderedChildrenSet>
      <Interval interval={2000} onInterval={rotate} />
      <BareButton className={getButtonLook('quiet')} onClick={() => set.current?.resetOrder()}>
        Take the new order
      </BareButton>
    </>
  );
}

export default { title: 'OrderedChildrenSet', examples: { 'rotating rows': Rows } } satisfies GallerySection;
