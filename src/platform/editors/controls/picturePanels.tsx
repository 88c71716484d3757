import { useState } from 'react';
import {
  type Adjustments,
  flippedHorizontally,
  flippedVertically,
  type PictureEdit,
  turnedLeft,
  turnedRight,
  untransformed,
} from '../picture/pictureEdit';
import { Button, Hint, Slider, ToolButton } from './buttons';
import type { IconName } from './Icon';
import type { History } from './useHistory';

interface PanelProps {
  picture: PictureEdit;
  onChange: History<PictureEdit>['change'];
}

const TRANSFORMS: [label: string, icon: IconName, apply: (picture: PictureEdit) => PictureEdit][] = [
  ['Rotate left', 'turnLeft', turnedLeft],
  ['Rotate right', 'turnRight', turnedRight],
  ['Flip across', 'flipHorizontal', flippedHorizontally],
  ['Flip down', 'flipVertical', flippedVertically],
  ['Reset', 'whole', untransformed],
];

export const TransformPanel = ({ picture, onChange }: PanelProps) => (
  <>
    <Hint>
      {picture.crop.width} × {picture.crop.height}
    </Hint>
    <div className="ed-row">
      {TRANSFORMS.map(([label, icon, apply]) => (
        <ToolButton key={label} label={label} icon={icon} onClick={() => onChange(apply(picture))} />
      ))}
    </div>
  </>
);

const ADJUSTMENTS = {
  brightness: 'Brightness',
  contrast: 'Contrast',
  saturation: 'Saturation',
  clarity: 'Clarity',
};

export function AdjustPanel({ picture, onChange, offered }: PanelProps & { offered: (keyof Adjustments)[] }) {
  const [shown, setShown] = useState<keyof Adjustments>('brightness');
  const { adjustments } = picture;
  const set = (value: number, group?: string) =>
    onChange({ adjustments: { ...adjustments, [shown]: value } }, group);
  return (
    <>
      <div className="ed-row ed-slider" style={{ minHeight: 54 }}>
        <Slider
          label={ADJUSTMENTS[shown]}
          value={adjustments[shown]}
          min={-100}
          onChange={(value) => set(value, shown)}
        />
        <Button className="ed-pill" disabled={adjustments[shown] === 0} onClick={() => set(0)}>
          Reset
        </Button>
      </div>
      <div className="ed-row">
        {offered.map((name) => (
          <ToolButton
            key={name}
            label={ADJUSTMENTS[name]}
            icon={name}
            aria-pressed={name === shown}
            onClick={() => setShown(name)}
          />
        ))}
      </div>
    </>
  );
}
