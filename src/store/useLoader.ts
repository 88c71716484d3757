import { useSelector } from 'react-redux';
import type { LoaderState } from './loader';

/** Whether the full-screen loading overlay is to be shown. */
export const useLoaderState = (): boolean =>
  useSelector((state: { loader?: LoaderState }) => state.loader?.isLoading ?? false);
