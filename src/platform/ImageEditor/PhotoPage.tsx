'use dom';

import type { Bridge } from '../editors/bridge/types';
import { useOpened } from '../editors/bridge/useOpened';
import { EditorPage, NotOpened } from '../editors/controls/EditorFrame';
import { PhotoTools } from './PhotoTools';
import { openPhoto } from './photo';
import type { ImageEditorProps } from './types';

type PhotoPageProps = Bridge & Pick<ImageEditorProps, 'file' | 'remembered' | 'onRemember'>;

/** The editor's page. On phones it runs in a web view, in the browser as part of the app's page. */
export default function PhotoPage({ file, remembered, onRemember, ...bridge }: PhotoPageProps) {
  const { opened, hasFailed } = useOpened(bridge, file, openPhoto);
  return (
    <EditorPage label="Photo editor">
      {opened ? (
        <PhotoTools photo={opened} bridge={bridge} remembered={remembered} onRemember={onRemember} />
      ) : (
        <NotOpened bridge={bridge} failure={hasFailed ? 'This photo could not be opened.' : undefined} />
      )}
    </EditorPage>
  );
}
