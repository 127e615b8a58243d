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
  const { scrollToPlace, bodyProps } = usePageScroll(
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
      <div className={`CardMenu__body ${SCROLLABLE_CONTAINER_CLASSNAME}`} {...bodyProps}>
        <CardMenuPages
          pages={pages}
          active={active}
          render={({ body }) => body && <div className={body.className}>{body.render()}</div>}
          onSlideEnd={scrollToPlace}
        />
      </div>
      {pages.some(({ footer }) => footer) && <CardMenuFooter pages={pages} active={active} />}
    </section>
  );
}

function movePagesUp(body: HTMLElement, entering: number, leaving: number): void {
  body.style.setProperty('--TabsReplacerContainer-entering-scroll', `${entering}px`);
  body.style.setProperty('--TabsReplacerContainer-leaving-scroll', `${leaving}px`);
}

/**
 * The pages share one scroll container. Each starts at its top, and going back returns to where the user was. While the
 * pages slide, the container is too low to be scrolled that far, so they are moved up instead.
 */
function usePageScroll(active: string, index: number) {
  const ref = useRef<HTMLDivElement>(null);
  const previous = useRef({ active, index });
  const offsets = useRef(new Map<string, number>());
  /** How far the active page is moved up. */
  const shift = useRef(0);
  useLayoutEffect(() => {
    const last = previous.current;
    previous.current = { active, index };
    const { current: body } = ref;
    if (!body || last.active === active) return;
    body.scrollTop = 0;
    const { current: known } = offsets;
    shift.current = (index < last.index && known.get(active)) || 0;
    movePagesUp(body, shift.current, known.get(last.active) ?? 0);
    known.set(active, shift.current);
  }, [active, index]);
  const scrollToPlace = () => {
    const { current: body } = ref;
    if (!body) return;
    const { current: distance } = shift;
    shift.current = 0;
    movePagesUp(body, 0, 0);
    body.scrollTop += distance;
  };
  const remember = ({ currentTarget }: UIEvent) => {
    offsets.current.set(active, currentTarget.scrollTop + shift.current);
  };
  // The browser reports scrolling only with the next frame, and the click may lead to another page before that.
  return { scrollToPlace, bodyProps: { ref, onScroll: remember, onClickCapture: remember } };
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
