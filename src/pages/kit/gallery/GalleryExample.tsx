/*
 * Renders one example under its name and contains its failure. The boundary is inside the figure,
 * so a throwing example keeps its caption and still counts as a figure.
 */
import { Component, type ComponentType, type ReactNode } from 'react';
import './GalleryExample.css';

/** Shows the error of an example that throws, so that the other examples still render. */
class ExampleErrorBoundary extends Component<{ children: ReactNode }, { errorText: string | null }> {
  static getDerivedStateFromError(error: unknown) {
    // Converting to a string also handles thrown values that aren't errors: `new Error('x')` shows
    // "Error: x".
    return { errorText: String(error) };
  }

  override state = { errorText: null };

  override render() {
    return this.state.errorText ?? this.props.children;
  }
}

export function GalleryExample({ name, example: Example }: { name: string; example: ComponentType }) {
  return (
    <figure className="GalleryExample">
      <figcaption>
        <h3>{name}</h3>
      </figcaption>
      <ExampleErrorBoundary>
        <Example />
      </ExampleErrorBoundary>
    </figure>
  );
}
