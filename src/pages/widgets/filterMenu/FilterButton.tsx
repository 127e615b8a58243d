import { useContext } from 'react';
import { FilterContext } from './FilterContext';
import { type FilterEntryProps, FilterRootOption } from './FilterRootOption';

interface FilterButtonProps extends FilterEntryProps {
  onClick: () => void;
  closeOnClick?: boolean | undefined;
}

/** An entry that does something. */
export function FilterButton({ onClick, closeOnClick = false, ...row }: FilterButtonProps) {
  const { close } = useContext(FilterContext);
  const press = () => {
    if (closeOnClick) close();
    onClick();
  };
  return <FilterRootOption {...row} endAdornment={null} onClick={press} />;
}
