import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { BlankComponent } from '@/components/display/BlankComponent';
import { beginOrderEdit } from '@/store/orders/drafts/beginOrderEdit';
import { useAppDispatch } from '@/store/selectors';
import { editInspection } from './bookingRoutes';
import { type OpenedWith, RouteStack } from './RouteStack';

/** The edit of the order with the `orderUUID` of the route. It ends at once when the order can't be loaded. */
export function EditInspection() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { orderUUID = '' } = (useRoute().params ?? {}) as OpenedWith;
  const [isFilled, setFilled] = useState(false);
  const begin = useEffectEvent(async () => {
    if (await dispatch(beginOrderEdit(orderUUID))) setFilled(true);
    else if (navigation.isFocused()) navigation.goBack();
  });
  useEffect(() => void begin(), []);
  return isFilled ? <RouteStack routes={editInspection} /> : <BlankComponent />;
}
