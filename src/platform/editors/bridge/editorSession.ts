import { fromBase64, toBase64 } from '../../base64';
import { files } from '../../files';
import { temporaryFile } from '../../files/temporaryFile';
import type { WritePart } from '../../files/types';
import { notices } from '../../notices';
import { pickers } from '../../pickers';
import { transfer } from '../../transfer';
import type { Bridge, EditorProps } from './types';

const DOWNLOAD_TIMEOUT_MS = 60_000;

/** Opens a file that is written in many calls. It exists only after `end(true)` has resolved. */
function openResult(file: string) {
  return new Promise<{ file: string; write: WritePart; end(isWhole: boolean): Promise<void> }>(
    (opened, failed) => {
      const written: Promise<void> = files.writeParts(
        file,
        (write) =>
          new Promise((keep, drop) => {
            const end = (isWhole: boolean) => {
              if (isWhole) keep();
              else drop(new Error('The result was dropped'));
              return isWhole ? written : written.catch(() => {});
            };
            opened({ file, write, end });
          }),
      );
      written.catch(failed);
    },
  );
}

/** The app's side of one opening of an editor. */
export function editorSession(firstProps: EditorProps, isInWebView: boolean) {
  let props = firstProps;
  let state: 'editing' | 'saving' | 'closed' = 'editing';
  let hasChanges = false;
  let result: Awaited<ReturnType<typeof openResult>> | undefined;
  const borrowed: string[] = [];
  const remove = (file: string) => files.remove(file).catch(props.onError);

  function close() {
    if (state === 'closed') return;
    state = 'closed';
    props.onClose();
  }

  const bridge: Bridge = {
    isInWebView,
    sizeOf: (file) => files.size(file),
    async read(file, start, end) {
      const bytes = await files.readPart(file, start, end);
      return isInWebView ? toBase64(bytes) : bytes;
    },
    async pick(type, limit) {
      const answer = await pickers.media({ type, limit });
      if (answer.kind === 'error') throw new Error(`The picker failed: ${answer.code}`);
      const picked = answer.kind === 'picked' ? answer.files.map(({ url }) => url) : [];
      borrowed.push(...picked);
      return picked;
    },
    async download(url) {
      const file = temporaryFile('download');
      const limit = new AbortController();
      const timer = setTimeout(() => limit.abort(), DOWNLOAD_TIMEOUT_MS);
      await transfer.download(url, file, undefined, limit.signal).finally(() => clearTimeout(timer));
      borrowed.push(file);
      return file;
    },
    async beginResult(extension) {
      // When the system restarts the web view during an export, the result of that export is still open.
      await bridge.dropResult();
      result = await openResult(temporaryFile(extension));
    },
    writeResult: async (position, piece) =>
      result?.write(position, typeof piece === 'string' ? fromBase64(piece) : piece),
    async dropResult() {
      await result?.end(false);
      result = undefined;
    },
    async saveResult() {
      if (!result || state === 'closed') return;
      const { file, end } = result;
      result = undefined;
      state = 'saving';
      try {
        await end(true);
        await props.onSave(file);
      } catch (error) {
        if (state === 'saving') state = 'editing';
        notices.toast('Edit failed.', 'long');
        props.onError(error instanceof Error ? error : new Error(String(error)));
        return remove(file);
      }
      close();
    },
    async setHasChanges(now) {
      hasChanges = now;
    },
    async leave() {
      if (state === 'saving') return;
      if (!hasChanges) return close();
      notices.alert('Discard changes?', 'Your edits will be lost.', [
        { text: 'Keep Editing', style: 'cancel' },
        { text: 'Discard', style: 'destructive', onPress: () => state === 'saving' || close() },
      ]);
    },
    async reportFailure(text, cause) {
      notices.toast(text, 'long');
      props.onError(new Error(cause));
    },
  };

  return {
    bridge,
    setProps(next: EditorProps) {
      props = next;
    },
    /** Returns a function that ends the session. Call it when the editor is unmounted. */
    begin() {
      state = 'editing';
      return () => {
        state = 'closed';
        void bridge.dropResult();
        for (const file of borrowed.splice(0)) void remove(file);
      };
    },
  };
}
