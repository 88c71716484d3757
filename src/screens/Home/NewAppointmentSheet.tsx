import { RisingSheet } from '@/components/overlays/RisingSheet';
import { CreateOptions } from './CreateOptions';

interface NewAppointmentSheetProps {
  isOpen: boolean;
  /** Called when the user closes the sheet. The owner then sets `isOpen` to false. */
  onClose: () => void;
}

// Half of a phone in landscape is lower than the three options.
const roomForOptions = { minHeight: 280 };

/** Asks what kind of appointment is to be created, and leads there. */
export const NewAppointmentSheet = ({ isOpen, onClose }: NewAppointmentSheetProps) => (
  <RisingSheet
    aria-label="New appointment"
    isOpen={isOpen}
    onClose={onClose}
    share={0.5}
    containerStyle={roomForOptions}
  >
    <CreateOptions onCloseBs={onClose} />
  </RisingSheet>
);
