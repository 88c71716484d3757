import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';

/** A place above every screen and every open sheet. */
export const TopLayer = ({ children }: { isModal?: boolean; children: ReactNode }) =>
  createPortal(
    <div style={{ position: 'fixed', inset: 0, zIndex: 10_000, display: 'flex', pointerEvents: 'none' }}>
      {children}
    </div>,
    document.body,
  );
