import type { MediaTarget } from '../../document/media/targets';
import { CustomModalSmall } from '../modals/CustomModal';
import { NoData } from '../text/NoData';

/** Drawn only while it is open. */
export const AddMediaLibrary = ({ onClose }: { target: MediaTarget; onClose: () => void }) => (
  <CustomModalSmall isVisible title="REPORT MEDIA LIBRARY" onClose={onClose}>
    <NoData textValue="This is still to come." />
  </CustomModalSmall>
);
