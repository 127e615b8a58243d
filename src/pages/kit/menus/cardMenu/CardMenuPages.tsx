/*
 * Defines the page record that `CardMenu` builds from its children, and turns a list of such
 * records into sliding tabs.
 */
import type { ReactNode } from 'react';
import { TabsReplacerContainer } from '../../navigation/TabsReplacerContainer';
import { TabsTab } from '../../navigation/TabsTab';
import type {
  CardMenuBodyTabProps,
  CardMenuButtonsBarFooterTabProps,
  CardMenuHeaderTabProps,
} from './CardMenuTab';

export interface CardMenuPage {
  label: string;
  /**
   * This and the next two are undefined if the page doesn't declare that part, so `render`
   * callbacks check before using them.
   */
  header: CardMenuHeaderTabProps | undefined;
  body: CardMenuBodyTabProps | undefined;
  footer: CardMenuButtonsBarFooterTabProps | undefined;
}

interface CardMenuPagesProps {
  pages: readonly CardMenuPage[];
  active: string;
  render: (page: CardMenuPage) => ReactNode;
  onSlideEnd?: (() => void) | undefined;
}

/** Renders one part of the active page (header, body or footer) and slides it when the page changes. */
export function CardMenuPages({ pages, active, render, onSlideEnd }: CardMenuPagesProps) {
  // A single page is rendered directly, whatever `active` says. Nothing slides then, and
  // `onSlideEnd` is not called.
  const [only] = pages;
  if (only && pages.length === 1) return render(only);
  return (
    <TabsReplacerContainer active={active} onSlideEnd={onSlideEnd}>
      {pages.map((page) => (
        <TabsTab key={page.label} label={page.label} render={() => render(page)} />
      ))}
    </TabsReplacerContainer>
  );
}
