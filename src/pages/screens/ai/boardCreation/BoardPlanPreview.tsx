import { useI18n } from '../../../../i18n/useI18n';
import type { BoardPlan } from '../../../data/ai/aiRequests';
import './BoardPlanPreview.css';

export function BoardPlanPreview({ plan }: { plan: BoardPlan }) {
  const { formatMessage } = useI18n();
  return (
    <div className="BoardPlanPreview">
      <h3>
        <span aria-hidden>{plan.emoji}</span> <bdi>{plan.name}</bdi>
      </h3>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard can scroll the sections only while they have the focus */}
      <ul className="BoardPlanPreview__sections" tabIndex={0}>
        {plan.sections.map(({ name, cards }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the plan never changes, and names may repeat
          <li key={index}>
            <h4 dir="auto">{name}</h4>
            <ul>
              {cards.map((card, cardIndex) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above
                <li key={cardIndex} dir="auto">
                  {card}
                </li>
              ))}
            </ul>
          </li>
        ))}
      </ul>
      {plan.isSample && <p>{formatMessage('_.ai.sampleTexts')}</p>}
    </div>
  );
}
