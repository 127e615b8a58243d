export function listMissingDesktopPackages(): string[];
export function leaveOwnDesktop(): void;
