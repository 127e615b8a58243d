/*
 * Shows one of four explanations, with its text on one side and a picture on the other. The tab's
 * type selects both from a table, so the layout is the same for all of them.
 */
import type { ComponentType } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import {
  DragAndDropPicture,
  PeopleViewPicture,
  TemplatesPicture,
  WorkspacePicture,
} from './marketingPictures';
import type { MarketingTab } from './onboardingFlow';
import './OnboardingMarketingTab.css';

/**
 * The Record type makes the compiler ask for an entry whenever a tab is added to `MarketingTab`.
 * The pictures are stored as components, not elements, and are rendered only when their tab is
 * shown.
 */
const CONTENTS: Record<MarketingTab, { text: MessageId; Picture: ComponentType }> = {
  MarketingWorkspace: { text: 'Onboarding.stepContent.marketingWorkspace', Picture: WorkspacePicture },
  MarketingTemplates: { text: 'Onboarding.stepContent.marketingTemplates', Picture: TemplatesPicture },
  MarketingDragAndDrop: { text: 'Onboarding.stepContent.marketingDragAndDrop', Picture: DragAndDropPicture },
  MarketingPeopleView: { text: 'Onboarding.stepContent.marketingPeopleView', Picture: PeopleViewPicture },
};

/** Explains one thing that a team can do. */
export function OnboardingMarketingTab({ type }: { type: MarketingTab }) {
  // `Picture` keeps its capital letter because JSX would take a lowercase name for an HTML tag.
  const { text, Picture } = CONTENTS[type];
  return (
    <section className="OnboardingMarketingTab Onboarding__split">
      <div className="OnboardingMarketingTab__text">
        <p>
          <FormattedMessage id="Onboarding.stepTitle.howItWorks" />
        </p>
        <h1 className="OnboardingMarketingTab__title">
          <FormattedMessage id={text} />
        </h1>
      </div>
      <div className="OnboardingMarketingTab__picture">
        <Picture />
      </div>
    </section>
  );
}
