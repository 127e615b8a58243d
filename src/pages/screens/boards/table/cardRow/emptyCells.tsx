import { Calendar, UserPlus } from 'lucide-react';

// The icons of editable cells without a value.
export const renderEmptyDate = () => <Calendar className="u-small-icon" aria-hidden />;
export const renderEmptyAssignees = () => <UserPlus className="u-small-icon" aria-hidden />;
