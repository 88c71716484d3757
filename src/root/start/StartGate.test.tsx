import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, it, vi } from 'vitest';
import { PlainText } from '@/components/text/PlainText';
import { StartGate } from './StartGate';

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

const show = (prepare: (onSlow: () => void) => Promise<void>) =>
  render(
    <StartGate prepare={prepare}>
      <PlainText>Home</PlainText>
    </StartGate>,
  );

it('offers another try after a failure', async () => {
  show(vi.fn(async () => {}).mockRejectedValueOnce(new Error('The store is busy')));
  fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByText('Home');
});

it('says that a start takes long, and goes on when it ends after all', async () => {
  let end = () => {};
  show((onSlow) => {
    onSlow();
    return new Promise((resolve) => {
      end = resolve;
    });
  });
  await screen.findByRole('heading', { name: 'QAV takes long to start' });
  end();
  await screen.findByText('Home');
});

it.each([0, 4096])(
  'says how to get the data back when the file is damaged from byte %i on',
  async (damaged) => {
    const folder = mkdtempSync(join(tmpdir(), 'device-'));
    const file = join(folder, 'office.db');
    const db = new DatabaseSync(file);
    db.exec('CREATE TABLE item (id)');
    db.close();
    writeFileSync(file, readFileSync(file).fill('x', damaged));
    show(async () => void new DatabaseSync(file).exec('SELECT * FROM item'));
    await screen.findByRole('heading', { name: 'The data on this device is damaged' });
    rmSync(folder, { recursive: true });
  },
);
