import { WorkspaceTemplateType } from '../../../model/enums/WorkspaceTemplateType';

/** The left edge of each section, with the top edge of each of its cards. */
const SECTIONS = [
  [21, [58, 98, 138]],
  [103, [58, 98]],
  [185, [58, 98, 138]],
  [267, [58]],
] as const;

/** Shows what a workspace's own template keeps: sections, their cards, or also the cards' assignees. */
export function CustomTemplatePicture({
  templateType,
}: {
  templateType: WorkspaceTemplateType | null | undefined;
}) {
  const hasCards = templateType !== WorkspaceTemplateType.WorkflowOnly;
  const hasPeople = templateType === WorkspaceTemplateType.ContentAndUsers;
  return (
    <svg viewBox="0 0 328 184" preserveAspectRatio="xMinYMin slice" aria-hidden="true">
      {SECTIONS.map(([x, cards]) => (
        <g key={x} transform={`translate(${x})`}>
          <rect y="38" width="76" height="200" rx="8" fill="var(--art-sky-deep)" opacity="0.45" />
          <rect x="7" y="46" width="34" height="5" rx="2.5" fill="var(--art-line)" />
          {hasCards &&
            cards.map((y) => (
              <g key={y}>
                <rect x="5" y={y} width="66" height="34" rx="4" fill="var(--art-paper)" />
                {hasPeople && <circle cx="61" cy={y + 24} r="5" fill="var(--art-sky-deep)" />}
              </g>
            ))}
        </g>
      ))}
    </svg>
  );
}
