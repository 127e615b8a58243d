/*
 * Gives each custom field type the icon that represents it. The icons come from lucide, except the
 * one for numbers, which is drawn here. The filter pills and the operator form look up the map by
 * a field's type.
 */
import {
  Calendar,
  CircleChevronDown,
  CircleDollarSign,
  Clock,
  FileText,
  Gauge,
  Globe,
  Mail,
  MapPin,
  Phone,
  Star,
} from 'lucide-react';
import type { ComponentType, SVGProps } from 'react';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';

export type FieldTypeIcon = ComponentType<SVGProps<SVGSVGElement>>;

/** "123", in the style of the other icons. */
function NumberIcon(props: SVGProps<SVGSVGElement>) {
  // The props are spread before `className`, so a caller's class is added to `lucide` instead of
  // replacing it, while any other attribute can be overridden.
  return (
    <svg
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
      {...props}
      className={`lucide ${props.className ?? ''}`}
    >
      <path d="M4 17V7L2 9M9 8a3 3 0 0 1 5 2c0 2-5 5-5 7h5M18 7h4l-3 4a3 3 0 1 1-2 5" />
    </svg>
  );
}

/**
 * `Record` over the enum makes a field type without an icon a compile error, so lookups need no
 * fallback.
 */
export const FIELD_TYPE_ICONS: Readonly<Record<CustomFieldType, FieldTypeIcon>> = {
  [CustomFieldType.Text]: FileText,
  [CustomFieldType.Number]: NumberIcon,
  [CustomFieldType.Date]: Calendar,
  [CustomFieldType.Dropdown]: CircleChevronDown,
  [CustomFieldType.Location]: MapPin,
  [CustomFieldType.Phone]: Phone,
  [CustomFieldType.Email]: Mail,
  [CustomFieldType.Currency]: CircleDollarSign,
  [CustomFieldType.Duration]: Clock,
  [CustomFieldType.Link]: Globe,
  [CustomFieldType.Progress]: Gauge,
  [CustomFieldType.Rating]: Star,
};
