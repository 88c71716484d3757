import { CustomWebView } from '@/components/display/CustomWebView';
import { getBaseUrl } from '@/foundation/office/apiClient';
import { useCompanyKeys } from '@/store/selectors';
import { OrderPage, type OrderPageProps } from './KnownOrder';

export const SignAgreement = () => <OrderPage page={Agreement} />;

function Agreement({ order }: OrderPageProps) {
  const { selected } = useCompanyKeys();
  return (
    <CustomWebView
      title="Agreement"
      url={`${getBaseUrl(selected ?? '')}/my-inspection/agreement/${order.id}`}
    />
  );
}
