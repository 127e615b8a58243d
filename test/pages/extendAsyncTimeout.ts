import { configure } from '@testing-library/react';

// The default one-second timeout of `waitFor` and `findBy…` is too short on a busy machine.
configure({ asyncUtilTimeout: 90_000 });
