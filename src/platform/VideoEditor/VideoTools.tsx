import { useEffect, useState } from 'react';
import type { Bridge } from '../editors/bridge/types';
import { useSaving } from '../editors/bridge/useSaving';
import { EditorFrame } from '../editors/controls/EditorFrame';
import { AdjustPanel, TransformPanel } from '../editors/controls/picturePanels';
import { useHistory } from '../editors/controls/useHistory';
import { Workspace } from '../editors/controls/Workspace';
import type { Tool } from '../editors/drawing/DrawingSurface';
import type { ChosenStyles } from '../editors/drawing/toolStyles';
import { useDrawing } from '../editors/drawing/useDrawing';
import { middleOf } from '../editors/picture/geometry';
import { exportVideo } from './exportVideo';
import type { Footage } from './footage';
import { Preview } from './Preview';
import { AudioPanel } from './panels/AudioPanel';
import { CompositionPanel, TrimPanel } from './panels/clipPanels';
import { BrushPanel, StickerPanel, TextPanel } from './panels/drawingPanels';
import { Transport } from './panels/Transport';
import { canJoinSound, canMixSound } from './soundTrack';
import { useAdditions } from './useAdditions';
import { type Clip, lengthOf, uneditedVideo, wholeClip } from './videoEdit';

const TABS = {
  transform: { label: 'Transform', icon: 'crop' },
  adjustment: { label: 'Adjust', icon: 'sliders' },
  audio: { label: 'Audio', icon: 'music' },
  brush: { label: 'Brush', icon: 'scribble' },
  composition: { label: 'Clips', icon: 'film' },
  sticker: { label: 'Sticker', icon: 'sticker' },
  text: { label: 'Text', icon: 'text' },
  trim: { label: 'Trim', icon: 'scissors' },
} as const;
type Tab = keyof typeof TABS;

const DRAWING_TOOLS: Partial<Record<Tab, Tool>> = { brush: 'sharpie', sticker: 'sticker', text: 'text' };
/** Low enough for the inspector's voice to be heard over it. */
const FIRST_VOLUME = 40;

interface VideoToolsProps {
  footage: Footage;
  bridge: Bridge;
  soundTracks: string[];
}

export function VideoTools({ footage, bridge, soundTracks }: VideoToolsProps) {
  const history = useHistory(() => uneditedVideo(footage));
  const { edit, change } = history;
  const { clips, music } = edit;
  const [tab, setTab] = useState<Tab>('transform');
  const [canMix, setCanMix] = useState(true);
  const [styles, setStyles] = useState<ChosenStyles>({});
  const [preview] = useState(() => new Preview(clips));
  const saving = useSaving(bridge);
  const additions = useAdditions(bridge);
  const drawing = useDrawing({
    picture: edit,
    onChange: change,
    tool: DRAWING_TOOLS[tab],
    styles,
    onStyles: setStyles,
  });

  useEffect(() => void canMixSound().then(setCanMix), []);
  useEffect(() => preview.setClips(clips), [preview, clips]);
  useEffect(() => preview.setMusic(music), [preview, music]);
  useEffect(() => {
    const pause = () => preview.pause();
    document.addEventListener('visibilitychange', pause);
    return () => {
      document.removeEventListener('visibilitychange', pause);
      preview.close();
    };
  }, [preview]);

  async function addClips() {
    const added = await additions.pickFootage();
    if (!added?.length) return;
    const joined = [...clips, ...added.map(wholeClip)];
    if (await canJoinSound(joined)) change({ clips: joined });
    else void bridge.reportFailure("This device can't join the sounds of these videos.", 'No sound encoder');
  }
  async function addOwnSticker() {
    const image = await additions.pickImage();
    if (image) drawing.addSticker(image);
  }
  async function chooseTrack(url: string) {
    const sound = await additions.fetchTrack(url);
    if (!sound) return;
    change({ music: { url, sound, volume: music?.volume ?? FIRST_VOLUME } });
    preview.play();
  }
  function save() {
    preview.pause();
    saving.save('mp4', (job) => exportVideo(edit, job));
  }

  const ofClips = {
    clips,
    preview,
    onChange: (next: Clip[], group?: string) => change({ clips: next }, group),
  };
  const panels = {
    transform: <TransformPanel picture={edit} onChange={change} />,
    adjustment: (
      <AdjustPanel
        picture={edit}
        onChange={change}
        offered={['brightness', 'contrast', 'saturation', 'clarity']}
      />
    ),
    audio: (
      <AudioPanel
        soundTracks={soundTracks}
        music={music}
        canMix={canMix}
        onTrack={(url) => void chooseTrack(url)}
        onChange={(next, group) => change({ music: next }, group)}
      />
    ),
    brush: <BrushPanel drawing={drawing} />,
    composition: <CompositionPanel {...ofClips} onAdd={() => void addClips()} />,
    sticker: <StickerPanel drawing={drawing} onOwnImage={() => void addOwnSticker()} />,
    text: <TextPanel drawing={drawing} onAdd={() => drawing.addText(middleOf(edit.crop))} />,
    trim: <TrimPanel {...ofClips} />,
  };

  return (
    <EditorFrame
      bridge={bridge}
      history={history}
      drawing={drawing}
      tabs={TABS}
      tab={tab}
      onTab={setTab}
      panel={panels[tab]}
      onDone={save}
      wait={saving.wait ?? additions.wait}
    >
      <Workspace
        source={preview}
        picture={edit}
        drawing={drawing}
        onCrop={tab === 'transform' ? (crop) => change({ crop }) : undefined}
      />
      <Transport preview={preview} length={lengthOf(clips)} />
    </EditorFrame>
  );
}
