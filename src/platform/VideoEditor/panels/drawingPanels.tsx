import { Button, Hint, ToolButton } from '../../editors/controls/buttons';
import { Lines } from '../../editors/controls/Icon';
import { StyleRow } from '../../editors/controls/StyleRow';
import { STICKERS, type StickerName } from '../../editors/drawing/shapes';
import type { Drawing } from '../../editors/drawing/useDrawing';

export const BrushPanel = ({ drawing }: { drawing: Drawing }) => (
  <>
    <StyleRow style={drawing.style} onChoose={drawing.chooseStyle} />
    <Hint>Draw on the picture.</Hint>
  </>
);

export const TextPanel = ({ drawing, onAdd }: { drawing: Drawing; onAdd(): void }) => (
  <>
    <StyleRow style={drawing.style} onChoose={drawing.chooseStyle} />
    <div className="ed-row" style={{ minHeight: 54 }}>
      <Button className="ed-pill" onClick={onAdd}>
        Add text
      </Button>
    </div>
  </>
);

export const StickerPanel = ({ drawing, onOwnImage }: { drawing: Drawing; onOwnImage(): void }) => (
  <>
    <StyleRow style={drawing.style} onChoose={drawing.chooseStyle} />
    <div className="ed-row">
      {(Object.keys(STICKERS) as StickerName[]).map((name) => (
        <ToolButton
          key={name}
          label={name}
          style={{ textTransform: 'capitalize' }}
          onClick={() => drawing.addSticker(name)}
        >
          <Lines path={STICKERS[name]} side={100} />
        </ToolButton>
      ))}
      <ToolButton label="Own image" icon="photo" onClick={onOwnImage} />
    </div>
  </>
);
