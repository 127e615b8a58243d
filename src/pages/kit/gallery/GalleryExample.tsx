import { Component, type ComponentType, type ReactNode } from 'react';
import './GalleryExample.css';

/** A component that fails shows its error and leaves the others alone. */
class FaultBoundary extends Component<{ children: ReactNode }, { fault: string | null }> {
  static getDerivedStateFromError(error: unknown) {
    return { fault: String(error) };
  }

  override state = { fault: null };

  override render() {
    return this.state.fault ?? this.props.children;
  }
}

export function GalleryExample({ name, example: Example }: { name: string; example: ComponentType }) {
  return (
    <figure className="GalleryExample">
      <figcaption>
        <h3>{name}</h3>
      </figcaption>
      <FaultBoundary>
        <Example />
      </FaultBoundary>
    </figure>
  );
}
