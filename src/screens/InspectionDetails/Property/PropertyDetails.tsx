import { memo } from 'react';
import { RevampTitleAndContent } from '@/components/text/RevampTitleAndContent';
import { PROPERTY_INFO } from '@/foundation/constants/stepKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { OrderControl } from '@/store/records';
import { Card } from '../Card';
import { propertyLines } from './propertyLines';

interface PropertyDetailsProps {
  inspectionDetail: InspectionDetail;
  /** Access codes and conditions, the newest first. */
  controls?: readonly OrderControl[];
  /** Edits that step of the order. */
  onBoxClick?: (step: typeof PROPERTY_INFO) => void;
}

/** What is known of an order's property. */
export const PropertyDetails = memo(function PropertyDetails({
  inspectionDetail,
  controls,
  onBoxClick,
}: PropertyDetailsProps) {
  return (
    <Card title="Property Details" onPress={onBoxClick && (() => onBoxClick(PROPERTY_INFO))}>
      {propertyLines(inspectionDetail, controls).map(({ title, content }) => (
        <RevampTitleAndContent key={title} title={title} content={content} />
      ))}
    </Card>
  );
});
