import { useAuthUserDetailsSelector } from './useAuthUserDetailsSelector';

const NAMES = ['id'] as const;

/** Returns the signed-in user's public ID. Throws when signed out. */
export function useUserId(): string {
  const id = useAuthUserDetailsSelector(NAMES)?.id;
  if (!id) throw new Error('invariant: currentUserPublicId is missing');
  return id;
}
