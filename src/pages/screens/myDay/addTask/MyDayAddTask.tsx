import { memo } from 'react';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { SmartTypeMulticolumn } from '../../../widgets/quickAdd/SmartTypeMulticolumn';
import { MyDayBackgroundImage } from './MyDayBackgroundImage';
import './MyDayAddTask.css';

const fieldModule = new LazyModule(() => import('./MyDayAddTaskField'));

/** The bar that creates a task or a card and puts it into the day, and the background button beside it. */
export const MyDayAddTask = memo(function MyDayAddTask() {
  return (
    <div className="MyDayAddTask">
      <SmartTypeMulticolumn
        place="myDay"
        showToolbarWhenFocused
        fieldModule={fieldModule}
        renderField={({ MyDayAddTaskField }, bar) => <MyDayAddTaskField bar={bar} />}
      />
      <div className="MyDayAddTask__end">
        <MyDayBackgroundImage />
      </div>
    </div>
  );
});
