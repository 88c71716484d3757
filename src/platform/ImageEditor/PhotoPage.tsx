'use dom';

import type { Bridge } from '../editors/bridge/types';
import { useOpened } from '../editors/bridge/useOpened';
import { EditorPage, NotOpened } from '../editors/controls/EditorFrame';
import { PhotoTools } from './PhotoTools';
import { openPhoto } from './photo';
import type { ImageEditorProps } from './types';

type PhotoPageProps = Bridge & Pick<ImageEditorProps, 'file' | 'remembered' | 'onRemember'>;

/** In a web view on phones, inline in the browser. */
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
