import { useNavigation } from '@react-navigation/native';
import { type ComponentType, use } from 'react';
import { ActionRow } from '@/components/buttons/ActionRow';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { Edit, EmailIcon, Eye, Mobile, SMS } from '@/components/icons/personIcons';
import { Sheet } from '@/components/overlays/Sheet';
import { BUYER_AGENT, CLIENT, SELLER_AGENT } from '@/foundation/constants/appConstants';
import { AGENT_INFO, CUSTOMER_INFO } from '@/foundation/constants/stepKeys';
import { dialledPhone, openContactLink } from '@/foundation/format/phones';
import type { Navigation } from '@/navigation/moves';
import { navigateToAgentScreen, navigateToClientScreen } from '@/navigation/navigationHelpers';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { tellMissing } from '@/people/tellMissing';
import { useAppDispatch } from '@/store/selectors';

const agent = { open: navigateToAgentScreen, step: AGENT_INFO } as const;

/** The people of an order who have a menu. */
const persons = {
  [CLIENT]: { field: 'client', title: 'Client', open: navigateToClientScreen, step: CUSTOMER_INFO },
  [BUYER_AGENT]: { field: 'buyersAgent', title: "Buyer's Agent", ...agent },
  [SELLER_AGENT]: { field: 'sellersAgent', title: "Seller's Agent", ...agent },
} as const;

export type UserType = keyof typeof persons;
type EditedStep = (typeof persons)[UserType]['step'];

interface UserActionMenuProps {
  inspectionDetail: InspectionDetail;
  /** The sheet is open while this is set. */
  userType: UserType | undefined;
  handleActionCloseClick: () => void;
  /** Edits the step of the order that names the person. */
  onBoxClick?: (step: EditedStep) => void;
  /** Called before the person's page opens. */
  onView?: () => void;
}

/** What can be done with a person of an order. */
export function UserActionMenu(props: UserActionMenuProps) {
  const { userType, handleActionCloseClick } = props;
  return (
    <Sheet
      title={userType ? persons[userType].title : ''}
      isOpen={userType !== undefined}
      onClose={handleActionCloseClick}
      share={0.42}
      fits="atLeast"
    >
      {userType && <Actions {...props} userType={userType} />}
    </Sheet>
  );
}

function Actions({
  inspectionDetail,
  userType,
  handleActionCloseClick,
  onBoxClick,
  onView,
}: UserActionMenuProps & { userType: UserType }) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const { isOnline } = use(GlobalContext);
  const { field, open, step } = persons[userType];
  const { id = '', mobilePhone, email } = inspectionDetail[field] ?? {};

  const row = (label: string, icon: ComponentType, act: () => void) => (
    <ActionRow
      label={label}
      icon={icon}
      onPress={() => {
        handleActionCloseClick();
        act();
      }}
    />
  );
  const phoneLink = (kind: 'tel' | 'sms') => () => {
    if (mobilePhone) openContactLink(kind, dialledPhone(mobilePhone));
    else tellMissing('phone');
  };
  return (
    <>
      {isOnline &&
        row('View', Eye, () => {
          onView?.();
          void dispatch(open(navigation, id));
        })}
      {row('Call', Mobile, phoneLink('tel'))}
      {row('Text', SMS, phoneLink('sms'))}
      {row('Email', EmailIcon, () => (email ? openContactLink('mailto', email) : tellMissing('email')))}
      {onBoxClick && row('Edit', Edit, () => onBoxClick(step))}
    </>
  );
}
