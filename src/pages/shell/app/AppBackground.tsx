import { useAtom } from 'jotai';
import { backgroundImageModalState } from '../../data/background/useCustomBackgroundImage';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { useRouterSelectMyDay } from '../../navigation/routes/navigationHooks';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { AppImage } from '../../widgets/background/AppImage';

const pickerModule = new LazyModule(() => import('../../screens/settings/background/BackgroundImageModal'));

/** Draws the window's background and hosts the dialog for choosing it. */
export function AppBackground() {
  const { isMyDay, isMyCalendar } = useRouteParams();
  const [{ isVisible }, setPickerState] = useAtom(backgroundImageModalState);
  const picker = useLazyModule(pickerModule, isVisible);
  const selectMyDay = useRouterSelectMyDay();
  useDeepLink('openmydaybg', () => {
    selectMyDay();
    setPickerState({ isVisible: true });
  });
  return (
    <>
      <AppImage isMyDay={isMyDay} isBlank={isMyCalendar} />
      {picker && <picker.BackgroundImageModal />}
    </>
  );
}
