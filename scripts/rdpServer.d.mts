export declare function findRdpServer(): string | undefined;
export declare function startRdpServer(display: string): Promise<{ port: number; end(): Promise<void> }>;
