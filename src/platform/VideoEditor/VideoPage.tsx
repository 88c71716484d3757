'use dom';

import type { Bridge } from '../editors/bridge/types';
import { useOpened } from '../editors/bridge/useOpened';
import { EditorPage, NotOpened } from '../editors/controls/EditorFrame';
import { openFootage } from './footage';
import { VideoTools } from './VideoTools';

type VideoPageProps = Bridge & { file: string; soundTracks: string[] };

/** The editor's page. On phones it runs in a web view, in the browser as part of the app's page. */
export default function VideoPage({ file, soundTracks, ...bridge }: VideoPageProps) {
  const { opened, share, hasFailed } = useOpened(bridge, file, openFootage);
  return (
    <EditorPage label="Video editor">
      {opened ? (
        <VideoTools footage={opened} bridge={bridge} soundTracks={soundTracks} />
      ) : (
        <NotOpened
          bridge={bridge}
          share={share}
          failure={hasFailed ? 'This video could not be opened.' : undefined}
        />
      )}
    </EditorPage>
  );
}
