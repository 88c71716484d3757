import { useState } from 'react';
import type { Bridge } from '../editors/bridge/types';
import { useSaving } from '../editors/bridge/useSaving';
import { Hint, ToolButton } from '../editors/controls/buttons';
import { EditorFrame } from '../editors/controls/EditorFrame';
import { AdjustPanel, TransformPanel } from '../editors/controls/picturePanels';
import { StyleRow } from '../editors/controls/StyleRow';
import { useHistory } from '../editors/controls/useHistory';
import { Workspace } from '../editors/controls/Workspace';
import { useDrawing } from '../editors/drawing/useDrawing';
import { uneditedPicture } from '../editors/picture/pictureEdit';
import { exportPhoto, type Photo } from './photo';
import type { ImageEditorProps, Remembered } from './types';

const TABS = {
  annotate: { label: 'Annotate', icon: 'pencil' },
  finetune: { label: 'Finetune', icon: 'sliders' },
  crop: { label: 'Crop', icon: 'crop' },
  redact: { label: 'Redact', icon: 'redact' },
} as const;

const TOOLS = [
  { key: 'arrow', label: 'Arrow', icon: 'arrow' },
  { key: 'rectangle', label: 'Rectangle', icon: 'rectangle' },
  { key: 'ellipse', label: 'Circle', icon: 'ellipse' },
  { key: 'sharpie', label: 'Pen', icon: 'scribble' },
  { key: 'text', label: 'Text', icon: 'text' },
  { key: 'eraser', label: 'Eraser', icon: 'eraser' },
] as const;

type PhotoToolsProps = Pick<ImageEditorProps, 'remembered' | 'onRemember'> & { photo: Photo; bridge: Bridge };

export function PhotoTools({ photo, bridge, remembered, onRemember }: PhotoToolsProps) {
  const history = useHistory(() => uneditedPicture(photo.currentFrame()));
  const { edit, change } = history;
  const [tab, setTab] = useState<keyof typeof TABS>('annotate');
  const [chosen, setChosen] = useState(remembered);
  const { save, wait } = useSaving(bridge);
  const tool = TOOLS.find(({ key }) => key === chosen.tool)?.key ?? 'arrow';

  const choose = (choice: Partial<Remembered>) => {
    const next = { controls: chosen.controls, tool, ...choice };
    setChosen(next);
    onRemember(next);
  };
  const drawing = useDrawing({
    picture: edit,
    onChange: change,
    tool: tab === 'annotate' ? tool : tab === 'redact' ? tab : undefined,
    styles: chosen.controls,
    onStyles: (controls) => choose({ controls }),
  });

  const panels = {
    annotate: (
      <>
        {tool === 'eraser' ? (
          <Hint>Tap or wipe over a mark to erase it.</Hint>
        ) : (
          <StyleRow style={drawing.style} onChoose={drawing.chooseStyle} />
        )}
        <div className="ed-row">
          {TOOLS.map(({ key, ...look }) => (
            <ToolButton
              key={key}
              {...look}
              aria-pressed={key === tool}
              onClick={() => choose({ tool: key })}
            />
          ))}
        </div>
      </>
    ),
    finetune: (
      <AdjustPanel picture={edit} onChange={change} offered={['brightness', 'contrast', 'saturation']} />
    ),
    crop: <TransformPanel picture={edit} onChange={change} />,
    redact: <Hint>Drag over whatever must not be seen.</Hint>,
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
      onDone={() => save(photo.format, ({ write }) => exportPhoto(photo, edit, write))}
      wait={wait}
    >
      <Workspace
        source={photo}
        picture={edit}
        drawing={drawing}
        onCrop={tab === 'crop' ? (crop) => change({ crop }) : undefined}
      />
    </EditorFrame>
  );
}
