import { useContext } from 'react';
import { FilterContext } from './FilterContext';
import { type FilterEntryProps, FilterRootOption } from './FilterRootOption';

interface FilterButtonProps extends FilterEntryProps {
  onClick: () => void;
  closeOnClick?: boolean | undefined;
}

/** A menu entry that runs an action instead of opening a panel. */
export function FilterButton({ onClick, closeOnClick = false, ...row }: FilterButtonProps) {
  const { close } = useContext(FilterContext);
  const handleClick = () => {
    if (closeOnClick) close();
    onClick();
  };
  return <FilterRootOption {...row} endAdornment={null} onClick={handleClick} />;
}
