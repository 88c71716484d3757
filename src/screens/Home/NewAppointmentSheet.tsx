import { RisingSheet } from '@/components/overlays/RisingSheet';
import { CreateOptions } from './CreateOptions';

interface NewAppointmentSheetProps {
  isOpen: boolean;
  /** The user wants the sheet gone; its owner then clears `isOpen`. */
  onClose: () => void;
}

/** Asks what kind of appointment is to be created, and leads there. */
export const NewAppointmentSheet = ({ isOpen, onClose }: NewAppointmentSheetProps) => (
  <RisingSheet aria-label="New appointment" isOpen={isOpen} onClose={onClose} share={0.5}>
    <CreateOptions onCloseBs={onClose} />
  </RisingSheet>
);
