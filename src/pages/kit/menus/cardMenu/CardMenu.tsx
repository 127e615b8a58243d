import {
  Children,
  type ComponentType,
  isValidElement,
  type ReactNode,
  type UIEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { ButtonsBar } from '../../buttons/ButtonsBar';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../drag/scrollNearEdges';
import { classNames } from '../../utils/classNames';
import { ignoreDoubleClick } from '../../utils/ignoreDoubleClick';
import { CardMenuHeader } from './CardMenuHeader';
import { type CardMenuPage, CardMenuPages } from './CardMenuPages';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  type CardMenuTabProps,
} from './CardMenuTab';
import './CardMenu.css';

export interface CardMenuProps {
  /** `CardMenuTab` elements. */
  children?: ReactNode;
  /** The label of the page to show. */
  active: string;
  theme?: 'default' | 'settings' | undefined;
  /** Set when the menu fills a window of its own. */
  isStandaloneWindow?: boolean | undefined;
}

function findDeclaration<Props>(children: ReactNode, type: ComponentType<Props>): Props | undefined {
  const declarations = Children.toArray(children).filter((child) => isValidElement<Props>(child));
  return declarations.find((declaration) => declaration.type === type)?.props;
}

function readPages(children: ReactNode): CardMenuPage[] {
  return Children.toArray(children)
    .filter((child) => isValidElement<CardMenuTabProps>(child))
    .map(({ props }) => ({
      label: props.label,
      header: findDeclaration(props.children, CardMenuHeaderTab),
      body: findDeclaration(props.children, CardMenuBodyTab),
      footer: findDeclaration(props.children, CardMenuButtonsBarFooterTab),
    }));
}

/**
 * A card with several pages that slide horizontally. Each page can have a header, a body and footer buttons.
 */
export function CardMenu({ children, active, theme = 'default', isStandaloneWindow = false }: CardMenuProps) {
  const pages = readPages(children);
  const scroll = usePageScroll(
    active,
    pages.findIndex(({ label }) => label === active),
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page replaces what is under the pointer
  useLayoutEffect(ignoreDoubleClick, [active]);
  return (
    <section
      className={classNames(
        'CardMenu',
        `CardMenu--${theme}Theme`,
        isStandaloneWindow && 'CardMenu--isStandaloneWindow',
      )}
    >
      {pages.some(({ header }) => header) && <CardMenuHeader pages={pages} active={active} />}
      <div className={`CardMenu__body ${SCROLLABLE_CONTAINER_CLASSNAME}`} {...scroll}>
        <CardMenuPages
          pages={pages}
          active={active}
          render={({ body }) => body && <div className={body.className}>{body.render()}</div>}
        />
      </div>
      {pages.some(({ footer }) => footer) && <CardMenuFooter pages={pages} active={active} />}
    </section>
  );
}

/** The pages share one scroll container. Each starts at its top, and going back returns to where the user was. */
function usePageScroll(active: string, index: number) {
  const ref = useRef<HTMLDivElement>(null);
  const previous = useRef({ active, index });
  const offsets = useRef(new Map<string, number>());
  useLayoutEffect(() => {
    const last = previous.current;
    previous.current = { active, index };
    const { current: body } = ref;
    if (!body) return;
    body.scrollTop = (index < last.index && offsets.current.get(active)) || 0;
    // The page that slides away stays where it was.
    const shift = body.scrollTop - (offsets.current.get(last.active) ?? 0);
    body.style.setProperty('--TabsReplacerContainer-leaving-top', `${shift}px`);
  }, [active, index]);
  const remember = ({ currentTarget }: UIEvent) => {
    offsets.current.set(active, currentTarget.scrollTop);
  };
  // The browser reports scrolling only with the next frame, and the click may lead to another page before that.
  return { ref, onScroll: remember, onClickCapture: remember };
}

function CardMenuFooter({ pages, active }: { pages: readonly CardMenuPage[]; active: string }) {
  const isEmpty = !pages.find(({ label }) => label === active)?.footer;
  const isShadowless = pages.find(({ footer }) => footer)?.footer?.shadowless;
  return (
    <div
      className={classNames(
        'CardMenu__footer',
        isEmpty && 'CardMenu__footer--isEmpty',
        isShadowless && 'CardMenu__footer--shadowless',
      )}
    >
      {!isEmpty && (
        <CardMenuPages
          pages={pages}
          active={active}
          render={({ footer }) =>
            footer && (
              <ButtonsBar
                ids={footer.options}
                disabledIds={footer.disabledOptions}
                submitId={footer.submitId}
                dangerId={footer.dangerId}
                renderButton={footer.renderButton}
                onClick={footer.onClick}
              />
            )
          }
        />
      )}
    </div>
  );
}
