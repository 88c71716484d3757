import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { oneAtATime } from '@/foundation/oneAtATime';
import { notices } from '@/platform/notices';
import { Fonts, Theme } from '../../Assets/theme';
import { AddButton, ButtonRow } from '../../Components/buttons/buttons';
import { markComplete, publishStatus } from '../../document/review/publishStatus';
import { stampNow } from '../../document/stamps';
import { logFailure } from '../../foundation/errorLog';
import { isOnlineMode } from '../../foundation/workMode';
import { countWaitingFiles } from '../../media/waitingFiles';
import { queueCompletion } from '../../reports/outboxes';
import { type Edit, useDocument, useEdit, useOpening } from '../../store/hooks';
import { SyncSelectedOrder } from '../../sync/send/sender';

/** Until such a file is there, the client reads in its place that it has not arrived yet. */
async function filesOnTheirWay(guid: string): Promise<string> {
  const count = await countWaitingFiles(guid).catch((error) => {
    logFailure(error, '(RW) Intermediary index', 'filesOnTheirWay');
    return 0;
  });
  if (count === 0) return '';
  return count === 1 ? ' 1 file is still on its way.' : ` ${count} files are still on their way.`;
}

/** Queues the completion together with the change, online too: it must be sent after the report. */
async function changeStatusApi(edit: Edit, guid: string, sendsReport: boolean): Promise<void> {
  const isSaved = await edit(markComplete(stampNow()), [queueCompletion(guid, sendsReport)]);
  if (!isSaved || !isOnlineMode()) return;
  const done = sendsReport ? 'Report send successfully.' : 'Mark as compeleted successfully.';
  const waits = 'The report is saved on this device and will be sent with the next sync.';
  const isSent = await SyncSelectedOrder(guid);
  notices.toast(isSent ? done + (await filesOnTheirWay(guid)) : waits, 'long');
}

/** The address, the publish status and its two buttons. */
export function StatusBlock() {
  const { inspection_id: guid, name, status: statusText } = useOpening();
  const { status, published, canComplete, canResend } = useDocument((it) => publishStatus(it, statusText));
  const edit = useEdit('Intermediary, changeStatusApi');
  const [running, setRunning] = useState<'complete' | 'resend'>();

  const run = (what: 'complete' | 'resend') => {
    setRunning(what);
    void oneAtATime(`complete ${guid}`, () => changeStatusApi(edit, guid, what === 'resend')).then(() =>
      setRunning(undefined),
    );
  };

  return (
    <View style={styles.block}>
      <PlainText role="heading" style={styles.address}>
        {name}
      </PlainText>
      <PlainText aria-live="polite" style={styles.status}>
        publish status: <PlainText style={styles.value}>{status}</PlainText>
      </PlainText>
      <PlainText style={styles.published}>{published}</PlainText>
      <ButtonRow style={styles.buttons}>
        <AddButton
          name={canComplete ? 'Mark Complete' : 'Complete'}
          disabled={!canComplete}
          loading={running === 'complete'}
          onItemClick={() => run('complete')}
        />
        <AddButton
          name="resend report"
          disabled={!canResend || running === 'complete'}
          loading={running === 'resend'}
          onItemClick={() => run('resend')}
        />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { padding: 16 },
  address: { fontFamily: Fonts.SemiBold, fontSize: 20, color: Theme.BLACK },
  status: {
    marginTop: 8,
    fontSize: 12,
    letterSpacing: 0.5,
    textTransform: 'uppercase',
    color: Theme.PRIMARY_GREY,
  },
  value: { fontFamily: Fonts.Bold, fontSize: 12, color: Theme.BLACK },
  published: { minHeight: 18, marginTop: 2, fontSize: 13, color: Theme.PRIMARY_GREY },
  buttons: { margin: 0, marginTop: 8 },
});
