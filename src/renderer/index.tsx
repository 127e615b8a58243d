import '@fontsource-variable/onest';
import '../pages/kit/tokens.css';
import '../pages/kit/base.css';
import { createRoot } from 'react-dom/client';
import { AppLoader } from '../pages/kit/media/AppLoader';

const root = document.getElementById('root');
if (!root) throw new ReferenceError("#root element wasn't found");
createRoot(root).render(<AppLoader />);
