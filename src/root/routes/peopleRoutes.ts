import { loadable } from '@/components/display/loadable';
import * as names from '@/foundation/constants/routeNames';
import { clientAgentDetailHeader, editClientAgentHeader } from '@/navigation/headers/headerOptions';
import type { Route } from './RouteStack';

const view = (route: string, name: 'AgentView' | 'ClientView'): Route => ({
  route,
  screen: loadable(() => import('@/screens/People/Card/personViews'), name),
  header: clientAgentDetailHeader(name === 'ClientView'),
});

const form = (route: string, name: 'CreateAgent' | 'CreateClient' | 'EditAgent' | 'EditClient'): Route => ({
  route,
  screen: loadable(() => import('@/screens/People/Form/peopleForms'), name),
  header: editClientAgentHeader(),
});

const AgentStack = [view(names.AGENT_VIEW_SCREEN, 'AgentView'), form(names.AGENT_EDIT_SCREEN, 'EditAgent')];
const ClientStack = [
  view(names.CLIENT_VIEW_SCREEN, 'ClientView'),
  form(names.CLIENT_EDIT_SCREEN, 'EditClient'),
];

/** Each stack shows the person whose UUID it was opened with. */
export const peopleRoutes: readonly Route[] = [
  form(names.CREATE_AGENT, 'CreateAgent'),
  form(names.CREATE_CLIENT, 'CreateClient'),
  { route: names.AGENT_SCREEN, stack: AgentStack },
  { route: names.AGENT_VIEW_SCREEN, stack: AgentStack },
  { route: names.CLIENT_SCREEN, stack: ClientStack },
  { route: names.CLIENT_VIEW_SCREEN, stack: ClientStack },
];
