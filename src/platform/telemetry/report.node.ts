import type { Stream } from './sender';

/** What a test's app has reported, oldest first. */
const reported: { stream: Stream; entry: object }[] = [];

export const report = (stream: Stream, entry: object) => void reported.push({ stream, entry });
export const setAccount = () => {};
