import { ChevronRight } from 'lucide-react';
import { Fragment, type ReactNode } from 'react';
import { Link } from 'react-router';
import './PaneBreadcrumbs.css';

export interface PaneBreadcrumbsProps {
  /** The steps of the path. Missing ones are left out. */
  text: readonly (string | null | undefined)[];
  /** A route, or a checked web address if `isExternal`. Without it the path is plain text. */
  link: string | undefined;
  isExternal?: boolean | undefined;
  icon?: ReactNode;
}

/** Shows where a task or card is, as a single link. */
export function PaneBreadcrumbs({ text, link, isExternal = false, icon }: PaneBreadcrumbsProps) {
  const steps = text.filter(Boolean).map((step, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: two steps may have the same name
    <Fragment key={index}>
      {index > 0 && <ChevronRight className="PaneBreadcrumbs__step rtl-mirror-icon" aria-hidden />}
      <span className="u-cut" dir="auto" data-private="lipsum">
        {step}
      </span>
    </Fragment>
  ));
  if (steps.length === 0) return null;
  const props = {
    className: 'PaneBreadcrumbs',
    draggable: false,
    children: (
      <>
        {icon}
        {steps}
      </>
    ),
  };
  if (link === undefined) return <span {...props} />;
  return isExternal ? (
    <a {...props} href={link} target="_blank" rel="noreferrer" />
  ) : (
    <Link {...props} to={link} />
  );
}
