import { useState } from 'react';
import type { Point } from '../picture/geometry';
import type { PictureEdit } from '../picture/pictureEdit';
import type { SurfaceEvents, Tool } from './DrawingSurface';
import { keptInside } from './shapeNodes';
import {
  type Label,
  newLabel,
  newSticker,
  type Shape,
  type Sticker,
  unitOf,
  withShape,
  wrapWidthOf,
} from './shapes';
import { type ChosenStyles, type Style, styleOf, withChoice } from './toolStyles';

interface DrawingOptions {
  picture: PictureEdit;
  onChange(picture: PictureEdit): void;
  tool?: Tool;
  styles: ChosenStyles;
  onStyles(styles: ChosenStyles): void;
}

export type Drawing = ReturnType<typeof useDrawing>;

/** The selection, the text being typed, and what the controls do with them. */
export function useDrawing({ picture, onChange, tool, styles, onStyles }: DrawingOptions) {
  const { shapes, crop } = picture;
  // The selection is cleared when the tool changes.
  const [selection, setSelection] = useState<{ tool?: Tool; id?: number }>({ tool });
  if (selection.tool !== tool) setSelection({ tool });
  const [typed, setTyped] = useState<Label>();
  const selected = shapes.find(({ id }) => id === selection.id);
  const styledKind = selected?.kind ?? (tool === 'eraser' ? undefined : tool);

  function setShapes(next: Shape[], id?: number) {
    onChange({ ...picture, shapes: next });
    setSelection({ tool, id });
  }
  const put = (shape: Shape) => setShapes(withShape(shapes, shape), shape.id);
  const remove = (shape: Shape) => setShapes(shapes.filter(({ id }) => id !== shape.id));
  const addText = (at: Point) => setTyped(newLabel(styleOf('text', styles), crop, at));

  const events: SurfaceEvents = {
    styleOf: (kind) => styleOf(kind, styles),
    onChange: setShapes,
    onTap(at, shape) {
      if (shape?.kind === 'text' && shape === selected) setTyped(shape);
      else if (!shape && !selected && tool === 'text') addText(at);
      else setSelection({ tool, id: shape?.id });
    },
  };

  return {
    tool,
    events,
    shapes: typed ? withShape(shapes, keptInside(typed, crop)) : shapes,
    selected: typed ? undefined : selected,
    removeSelected: () => selected && remove(selected),
    addText,
    addSticker: (image: Sticker['image']) => put(newSticker(styleOf('sticker', styles), crop, image)),

    /** Of the selected shape, else of the next one. */
    style: selected?.style ?? (styledKind ? styleOf(styledKind, styles) : {}),
    chooseStyle(choice: Style) {
      if (styledKind) onStyles(withChoice(styles, styledKind, choice));
      if (!selected) return;
      const next = { ...selected, style: { ...selected.style, ...choice } };
      if (next.kind !== 'text') return put(next);
      // A chosen size undoes a resize by hand.
      put(
        keptInside(choice.fontSize ? { ...next, unit: unitOf(crop), width: wrapWidthOf(crop) } : next, crop),
      );
    },

    typing: typed && {
      text: typed.text,
      onText: (text: string) => setTyped({ ...typed, text }),
      onCancel: () => setTyped(undefined),
      onDone() {
        const text = typed.text.trim();
        setTyped(undefined);
        if (text) put(keptInside({ ...typed, text }, crop));
        else if (shapes.some(({ id }) => id === typed.id)) remove(typed);
      },
    },
  };
}
