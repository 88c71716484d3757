import { done, notDone, type Outcome } from '@/orders/outcome';
import { type RedLinkRequest, shareRedLink } from '@/people/shareRedLink';

/** Texts an agent the address of the agent's dashboard. Only the status "error" says that it was not sent. */
export async function sendDashboardLink(
  name: string,
  agent: Omit<RedLinkRequest, 'channel'>,
): Promise<Outcome> {
  const answer = await shareRedLink({ channel: 'SMS', ...agent });
  return answer?.status === 'error' ? notDone(answer.message) : done(`Text message sent to ${name}`);
}
