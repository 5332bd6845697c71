export function startDisplay(): Promise<{ name: string; end(): void }>;
