/*
 * Loads the editor's implementation on demand and exposes its parts as ordinary components. `Root`
 * waits for the module and puts the loaded parts into a context, from which the other wrappers
 * take their implementation and pass their props on. The imports from the editor's own files are
 * type-only, since a value import would pull that code into the initial bundle.
 */
import { createContext, useContext } from 'react';
import { LazyModule, useLazyModule } from '../../hooks/LazyModule';
import { LoadingSpinnerIcon } from '../../placeholders/LoadingSpinnerIcon';
import type { MentionItem } from './MentionNode';
import type { RichTextEditorAreaProps } from './RichTextEditorArea';
import type { RichTextEditorMentionsProps } from './RichTextEditorMentions';
import type { RichTextEditorRootProps } from './RichTextEditorRoot';
import type { RichTextEditorSubmitProps } from './RichTextEditorSubmit';
import type { RichTextEditorEditorContextProps, richTextParts } from './richTextParts';

type Parts = typeof richTextParts;

/** For a field that opens on a click: preload this, or the first keys after the click are lost. */
export const richTextModule = new LazyModule(async () => (await import('./richTextParts')).richTextParts);

const PartsContext = createContext<Parts | null>(null);

/**
 * Throws outside of `Root`, where the context is null, so a misplaced part fails with a clear
 * message.
 */
function useParts(): Parts {
  const parts = useContext(PartsContext);
  if (!parts) throw new Error('RichTextEditorContext used outside of RichTextEditor.Root');
  return parts;
}

function Root(props: RichTextEditorRootProps) {
  const parts = useLazyModule(richTextModule, true);
  // The children are not rendered until the module is there, so the wrappers inside can rely on
  // the context.
  if (!parts) return <LoadingSpinnerIcon />;
  return (
    <PartsContext value={parts}>
      <parts.Root {...props} />
    </PartsContext>
  );
}

function Editor(props: RichTextEditorAreaProps) {
  const parts = useParts();
  return <parts.Editor {...props} />;
}

/**
 * Stays generic so that `renderItem` receives the same item type that `items` holds.
 */
function Mentions<Item extends MentionItem>(props: RichTextEditorMentionsProps<Item>) {
  const parts = useParts();
  return <parts.Mentions {...props} />;
}

function Submit(props: RichTextEditorSubmitProps) {
  const parts = useParts();
  return <parts.Submit {...props} />;
}

function EditorContext(props: RichTextEditorEditorContextProps) {
  const parts = useParts();
  return <parts.EditorContext {...props} />;
}

/** A comment editor that supports links, mentions and line breaks. Enter submits the content. */
export const RichTextEditor = { Root, Editor, Mentions, Submit, EditorContext };
