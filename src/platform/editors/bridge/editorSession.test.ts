import { expect, test, vi } from 'vitest';
import { files } from '../../files';
import { notices } from '../../notices';
import { editorSession } from './editorSession';
import { PIECE_BYTES, readFile, writerOf } from './pieces';

vi.mock('../../pickers', () => ({ pickers: {} }));

function open(onSave: (file: string) => Promise<unknown>) {
  const props = { file: '', onSave, onClose: vi.fn(), onError: vi.fn() };
  return { ...props, bridge: editorSession(props, true).bridge };
}

test('a file passes in pieces of text, as into and out of a web view, also when its start is written last', async () => {
  const content = Uint8Array.from({ length: 2 * PIECE_BYTES + 7 }, (_, index) => index % 251);
  let saved = '';
  const { bridge } = open(async (file) => {
    saved = file;
  });
  await bridge.beginResult('mp4');
  await writerOf(bridge)(5, content.subarray(5));
  await writerOf(bridge)(0, content.subarray(0, 5));
  await bridge.saveResult();
  const read = await (await readFile(bridge, saved)).arrayBuffer();
  expect(Buffer.from(read).equals(content)).toBe(true);
});

test('the editor closes only once the result is stored; a failure keeps it open and says so', async () => {
  const toast = vi.spyOn(notices, 'toast').mockImplementation(() => {});
  const handed: string[] = [];
  const { bridge, onClose, onError } = open(async (file) => {
    await bridge.leave();
    expect(onClose).not.toHaveBeenCalled();
    if (handed.push(file) === 1) throw new Error('The device is full');
  });
  const save = async () => {
    await bridge.beginResult('jpeg');
    await bridge.saveResult();
  };

  await save();
  expect(toast).toHaveBeenCalledWith('Edit failed.', 'long');
  expect(onError).toHaveBeenCalledWith(new Error('The device is full'));
  expect(await files.exists(handed[0]!)).toBe(false);

  await save();
  await bridge.leave();
  expect(onError).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledOnce();
});
