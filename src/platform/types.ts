/** Ends a subscription. */
export type Off = () => void;

/** "file:///…" on every platform. */
export type FileUrl = string;
