/*
 * Draws a decorative landscape whose colours come from CSS custom properties, so they follow the
 * page's styles.
 */
import './SpaceIllustration.css';

/** A house and a tree on a hill. It fills the available width. */
export function FamilyIllustration() {
  // Later shapes cover earlier ones: the sun reaches down to 96, but the hill hides it below about
  // 84.
  return (
    <svg className="SpaceIllustration" viewBox="0 0 240 108" aria-hidden="true">
      <circle cx="182" cy="74" r="22" fill="var(--art-sun)" />
      <path d="M0 94c70-18 170-18 240 0v14H0z" fill="var(--art-land-deep)" />
      <path d="M92 52h56v38H92z" fill="var(--art-paper)" />
      <path d="M84 54l36-30 36 30z" fill="var(--art-line)" />
      <path d="M101 66h13v24h-13zm24 0h14v13h-14z" fill="var(--art-sky-deep)" />
      <circle cx="56" cy="60" r="15" fill="var(--art-sky-deep)" />
      <path d="M56 92V62" stroke="var(--art-line)" strokeWidth="2.5" strokeLinecap="round" />
    </svg>
  );
}
