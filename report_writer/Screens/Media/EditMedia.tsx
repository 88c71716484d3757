/*
 * Opens one file in an editor and connects that editor to storage and navigation. The route's
 * parameters name the item and its file, and the item decides between the video and the image
 * editor. The image editor is wrapped, because it also takes the controls and the tool of the last
 * use, which are read from storage before it is drawn and written back through its callback.
 */
import { useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { loadable } from '@/components/display/loadable';
import type { EditorProps } from '@/platform/editors/bridge/types';
import type { Remembered } from '@/platform/ImageEditor/types';
import { Theme } from '../../Assets/theme';
import { useCountAsOpenSheet } from '../../Components/modals/openSheets';
import { useInsets } from '../../Components/page/useInsets';
import { findMedia, isVideo } from '../../document/media/items';
import { logFailure } from '../../foundation/errorLog';
import { rwStorage } from '../../foundation/rwStorage';
import { EditSaveFile } from '../../media/edits';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { documentOf, useGuid, useReportStore } from '../../store/hooks';

const ImageEditor = loadable(() => import('@/platform/ImageEditor'), 'ImageEditor', { hasOwnHeader: true });
const VideoEditor = loadable(() => import('@/platform/VideoEditor'), 'VideoEditor', { hasOwnHeader: true });

const CONTROLS = 'editorControls';
const TOOL = 'selectedShape';

/**
 * Both keys are read at the same time. Each falls back on its own when it has no value: to empty
 * controls, and to the arrow as the tool.
 */
async function readRemembered(): Promise<Remembered> {
  const [controls, tool] = await Promise.all([
    rwStorage.getItem<Remembered['controls']>(CONTROLS),
    rwStorage.getItem<string>(TOOL),
  ]);
  return { controls: controls ?? {}, tool: tool ?? 'arrow' };
}

/**
 * Neither write is awaited, so the editor goes on without waiting for storage.
 */
function remember({ controls, tool }: Remembered): void {
  void rwStorage.storeItem(CONTROLS, controls);
  void rwStorage.storeItem(TOOL, tool);
}

function RememberingImageEditor(props: EditorProps) {
  const [remembered, setRemembered] = useState<Remembered>();
  useEffect(() => void readRemembered().then(setRemembered), []);
  // Draws nothing until the read is done, so the editor has the remembered values at its first
  // render.
  return remembered && <ImageEditor {...props} remembered={remembered} onRemember={remember} />;
}

/** The photo or video editor on one item. It closes once the edit is stored. */
export function EditMedia() {
  const { target, id, file } = useParams<'EditMedia'>();
  const navigation = useReportNavigation();
  const guid = useGuid();
  const store = useReportStore();
  const { top, right, bottom, left } = useInsets();
  useCountAsOpenSheet();
  // Decided once: a pull that removes the item must not take the drawing away.
  const [isMoving] = useState(() => isVideo(findMedia(documentOf(store.getState()), target, id) ?? { id }));
  // An item that is not in the document is judged by its id alone. Both components are defined at
  // module level, so a new render keeps the same editor mounted.
  const Editor = isMoving ? VideoEditor : RememberingImageEditor;
  return (
    <View
      style={[
        styles.page,
        { paddingTop: top, paddingRight: right, paddingBottom: bottom, paddingLeft: left },
      ]}
    >
      <StatusBar barStyle="dark-content" />
      <Editor
        file={file}
        onSave={(exported) => EditSaveFile({ guid, target, id }, exported, file)}
        onClose={navigation.goBack}
        onError={(error) => logFailure(error, '(RW) EditMediaFile', 'EditMediaFile()')}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: Theme.White } });
