export function findRadicale(): string | undefined;
export function prepareRadicale(): void;
