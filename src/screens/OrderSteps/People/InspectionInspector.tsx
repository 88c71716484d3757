import { useEffect } from 'react';
import { INSPECTION_INSPECTOR } from '@/foundation/constants/stepKeys';
import { useLoggedInUser } from '@/store/selectors';
import { StepPage } from '../../shared/StepPage';
import { useOrderStep } from '../useOrderStep';
import { InspectorPicker } from './InspectorPicker';
import { useInspectorCheck } from './useInspectors';

/** The step that asks who inspects. An inspector who leaves it empty books for himself. */
export function InspectionInspector() {
  const { order, save, goOn } = useOrderStep(INSPECTION_INSPECTOR, {});
  const user = useLoggedInUser();
  const hasInspector = useInspectorCheck();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the step opens
  useEffect(() => {
    if (!order.INSPECTION_INSPECTOR.id && user.radon) save(user);
  }, []);
  return (
    <StepPage
      title="Who is performing this inspection?"
      onFinish={() => hasInspector(order.INSPECTION_INSPECTOR) && goOn()}
    >
      <InspectorPicker chosen={order.INSPECTION_INSPECTOR} onChoose={save} />
    </StepPage>
  );
}
