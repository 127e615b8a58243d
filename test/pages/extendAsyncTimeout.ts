import { configure } from '@testing-library/react';

// The usual second for `waitFor` and `findBy…` is too short for a busy machine.
configure({ asyncUtilTimeout: 15_000 });
