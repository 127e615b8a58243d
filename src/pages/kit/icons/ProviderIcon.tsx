import { Apple } from 'lucide-react';

interface ProviderIconProps {
  provider: 'google' | 'facebook' | 'apple' | 'microsoft';
  /** In pixels. */
  size?: number | undefined;
}

/** The providers' logos. Their brand colours are fixed, so they don't use theme tokens. */
export function ProviderIcon({ provider, size = 22 }: ProviderIconProps) {
  if (provider === 'apple') return <Apple size={size} aria-hidden />;
  if (provider === 'microsoft') {
    return (
      <svg width={size} height={size} viewBox="0 0 24 24" aria-hidden="true">
        <path fill="#F25022" d="M1 1h10.500v10.500H1z" />
        <path fill="#7FBA00" d="M12.500 1H23v10.500H12.500z" />
        <path fill="#00A4EF" d="M1 12.500h10.500V23H1z" />
        <path fill="#FFB900" d="M12.500 12.500H23V23H12.500z" />
      </svg>
    );
  }
  if (provider === 'facebook') {
    return (
      <svg width={size} height={size} viewBox="0 0 24 24" aria-hidden="true">
        <circle cx="12" cy="12" r="12" fill="#1877F2" />
        <path
          fill="#fff"
          d="M16.7 15.500l.5-3.500h-3.300V9.800c0-1 .5-1.9 2-1.900h1.500V5s-1.4-.2-2.7-.2c-2.7 0-4.5 1.6-4.5 4.600V12H7.100v3.500h3.100V24h3.700v-8.500z"
        />
      </svg>
    );
  }
  return (
    <svg width={size} height={size} viewBox="0 0 48 48" aria-hidden="true">
      <path
        fill="#4285F4"
        d="M47 24.600c0-1.6-.1-3.2-.4-4.600H24v9h12.900a11 11 0 0 1-4.8 7.300v6h7.800C44.4 38 47 31.9 47 24.600z"
      />
      <path
        fill="#34A853"
        d="M24 48c6.5 0 12-2.1 15.9-5.800l-7.8-6c-2.1 1.5-4.9 2.3-8.1 2.3-6.3 0-11.6-4.2-13.5-9.900H2.500v6.200A24 24 0 0 0 24 48z"
      />
      <path fill="#FBBC05" d="M10.5 28.600a14 14 0 0 1 0-9.200v-6.200h-8a24 24 0 0 0 0 21.600z" />
      <path
        fill="#EA4335"
        d="M24 9.500c3.5 0 6.7 1.2 9.2 3.600l6.9-6.900A24 24 0 0 0 2.5 13.200l8 6.200C12.4 13.7 17.7 9.5 24 9.500z"
      />
    </svg>
  );
}
