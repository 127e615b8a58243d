import { type CSSProperties, memo } from 'react';
import './AppLoader.css';

const FRAMES_PER_SECOND = 60;

interface AppLoaderProps {
  /** From 0 to 161. Lets this loader continue the animation where another loader stopped. */
  startingFrame?: number;
}

/** A large loading indicator: four dots that spread and converge while rotating. */
export const AppLoader = memo(function AppLoader({ startingFrame = 0 }: AppLoaderProps) {
  const style = { '--AppLoader-start': `${-startingFrame / FRAMES_PER_SECOND}s` } as CSSProperties;
  return (
    <div className="AppLoader" data-testid="AppLoader" style={style}>
      <i />
      <i />
      <i />
      <i />
    </div>
  );
});
