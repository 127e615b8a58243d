import { Fragment } from 'react';
import './NamePath.css';

/**
 * Shows where something is, such as "My Lists > Household". Each name has its own direction: one in another script
 * would otherwise lose its beginning where it is cut off.
 */
export function NamePath({ names }: { names: readonly (string | undefined)[] }) {
  return (
    <span className="NamePath" data-private="lipsum">
      {names.filter(Boolean).map((name, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two places may have the same name
        <Fragment key={index}>
          {index > 0 && <span> &gt; </span>}
          <span className="u-cut" dir="auto">
            {name}
          </span>
        </Fragment>
      ))}
    </span>
  );
}
