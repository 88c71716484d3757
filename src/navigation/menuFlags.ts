import * as routes from '@/foundation/constants/routeNames';

interface Appointment {
  isScheduled?: boolean;
  isFuture?: boolean;
  /** Its type is one of the known radon appointments. */
  isKnownRadon?: boolean;
}

interface Rights {
  mayEdit: boolean;
  mayDelete: boolean;
}

interface MenuFlags {
  showEditOption: boolean;
  showDeleteOption: boolean;
  isScheduled: boolean;
}

type Rule = (appointment: Appointment, rights: Rights) => MenuFlags | false | undefined;

const byRights = ({ mayEdit, mayDelete }: Rights, isScheduled: boolean) =>
  (mayEdit || mayDelete) && { showEditOption: mayEdit, showDeleteOption: mayDelete, isScheduled };

const ofInspection: Rule = ({ isScheduled }, rights) => byRights(rights, Boolean(isScheduled));
const ofRadon: Rule = ({ isFuture, isKnownRadon }, rights) =>
  isFuture && isKnownRadon && byRights(rights, true);
// the rights cover inspections only
const ofEvent: Rule = ({ isFuture }) =>
  isFuture && { showEditOption: true, showDeleteOption: true, isScheduled: true };

const rules: Record<string, Rule> = {
  [routes.INSPECTION_DETAILS]: ofInspection,
  [routes.NEW_INSPECTION_DETAILS]: ofInspection,
  [routes.RADON_DETAILS]: ofRadon,
  [routes.NEW_RADON_DETAILS]: ofRadon,
  [routes.CALENDAR_EVENT_DETAIL]: ofEvent,
  [routes.NEW_CALENDAR_EVENT_DETAIL]: ofEvent,
};

/** What the three-dot menu in a screen's header may offer; nothing where there is no menu. */
export const menuFlags = (screen: string, appointment: Appointment, rights: Rights): MenuFlags | undefined =>
  rules[screen]?.(appointment, rights) || undefined;
