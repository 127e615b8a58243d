import { ContentEditable } from '@lexical/react/LexicalContentEditable';
import { LexicalErrorBoundary } from '@lexical/react/LexicalErrorBoundary';
import { HistoryPlugin } from '@lexical/react/LexicalHistoryPlugin';
import { PlainTextPlugin } from '@lexical/react/LexicalPlainTextPlugin';
import type { Ref } from 'react';
import { classNames } from '../../utils/classNames';
import './PlainTextEditable.css';

interface PlainTextEditableProps {
  /** Also names the field for screen readers. */
  placeholder: string;
  className?: string | undefined;
  ref?: Ref<HTMLDivElement> | undefined;
}

/**
 * The editable text of a Lexical editor, with its undo history. The element around it must be positioned, because the
 * placeholder covers the first line of that element.
 */
export function PlainTextEditable({ placeholder, className, ref = null }: PlainTextEditableProps) {
  return (
    <>
      <PlainTextPlugin
        contentEditable={
          <ContentEditable
            ref={ref}
            className={classNames('PlainTextEditable', className)}
            dir="auto"
            aria-placeholder={placeholder}
            ariaLabel={placeholder}
            data-private="lipsum"
            placeholder={
              <div className="PlainTextEditable__placeholder" dir="auto">
                {placeholder}
              </div>
            }
          />
        }
        ErrorBoundary={LexicalErrorBoundary}
      />
      <HistoryPlugin />
    </>
  );
}
