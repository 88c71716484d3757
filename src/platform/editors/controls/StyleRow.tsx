import { type ReactNode, useEffect, useRef, useState } from 'react';
import { percentOf, RED, SANS_SERIF, type Style, type StyleProperty } from '../drawing/toolStyles';
import { Button, ToolButton } from './buttons';
import { Lines } from './Icon';

const COLORS = {
  Red: RED,
  Orange: '#ff8c00',
  Yellow: '#ffe000',
  Green: '#1fc24d',
  Blue: '#0a6cff',
  Purple: '#b13bff',
  White: '#ffffff',
  Black: '#000000',
};
/** Fills are transparent, so that the marked part of the photo stays visible. */
const FILLS = Object.fromEntries(Object.entries(COLORS).map(([name, color]) => [name, `${color}59`]));
const MARKS = { None: 'none', Arrow: 'arrow', 'Solid arrow': 'arrow-solid', Dot: 'circle' };
const MARK_PATHS: Record<string, string> = {
  arrow: 'M14 6l7 6-7 6',
  'arrow-solid': 'M13 7l8 5-8 5zM15 9v6M17 10v4',
  circle: 'M15 12a3 3 0 1 0 6 0a3 3 0 1 0-6 0M17 10v4M19 10v4',
};
const NO_COLOR = 'linear-gradient(135deg, #fff 46%, #d00 47% 53%, #fff 54%)';

const swatch = (color: string) => <span className="ed-swatch" style={{ background: color || NO_COLOR }} />;
const mark = (value: string) => <Lines path={`M3 12h18${MARK_PATHS[value] ?? ''}`} />;
const sample = (style: Style) => <span style={{ fontFamily: SANS_SERIF, fontSize: 18, ...style }}>Aa</span>;

interface Control {
  label: string;
  /** The values by their names. */
  choices: Record<string, string>;
  /** Without it a value shows as its name. */
  draw?(value: string): ReactNode;
}

const CONTROLS: Record<StyleProperty, Control> = {
  strokeColor: { label: 'Color', choices: COLORS, draw: swatch },
  color: { label: 'Color', choices: COLORS, draw: swatch },
  backgroundColor: { label: 'Fill', choices: { None: '', ...FILLS }, draw: swatch },
  strokeWidth: {
    label: 'Width',
    choices: { Thin: '0.5%', Normal: '1%', Thick: '2%', 'Extra thick': '3.5%' },
    draw: (width) => (
      <span
        style={{ width: 26, height: percentOf(width) * 3, borderRadius: 9, background: 'currentColor' }}
      />
    ),
  },
  lineStart: {
    label: 'Start',
    choices: { ...MARKS, None: '' },
    draw: (value) => <span style={{ display: 'flex', transform: 'scaleX(-1)' }}>{mark(value)}</span>,
  },
  lineEnd: { label: 'End', choices: MARKS, draw: mark },
  fontSize: { label: 'Size', choices: { XS: '4%', S: '6%', M: '10%', L: '14%', XL: '20%' } },
  fontFamily: {
    label: 'Font',
    choices: {
      'Sans serif': SANS_SERIF,
      Serif: "Georgia, 'Times New Roman', serif",
      Monospace: "'Courier New', monospace",
    },
    draw: (fontFamily) => sample({ fontFamily }),
  },
  fontWeight: {
    label: 'Weight',
    choices: { Regular: 'normal', Bold: 'bold' },
    draw: (fontWeight) => sample({ fontWeight }),
  },
  fontStyle: {
    label: 'Style',
    choices: { Upright: 'normal', Italic: 'italic' },
    draw: (fontStyle) => sample({ fontStyle }),
  },
  lineHeight: { label: 'Spacing', choices: { '1×': '100%', '1.2×': '120%', '1.5×': '150%' } },
};

const nameOf = ({ choices }: Control, value: string) =>
  Object.keys(choices).find((name) => choices[name] === value) ?? value;

const shown = (control: Control, value: string) => control.draw?.(value) ?? nameOf(control, value);

interface StyleRowProps {
  style: Style;
  onChoose(choice: Style): void;
}

/** A button for each property of `style`; it opens that property's choices. */
export function StyleRow({ style, onChoose }: StyleRowProps) {
  const row = useRef<HTMLDivElement>(null);
  const [open, setOpen] = useState<StyleProperty>();
  const isOpen = open !== undefined && open in style;

  useEffect(() => {
    if (!isOpen) return;
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    const closeByKey = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return;
      // Otherwise the app would also take Escape as the back key.
      event.preventDefault();
      setOpen(undefined);
    };
    document.addEventListener('keydown', closeByKey, options);
    document.addEventListener(
      'pointerdown',
      ({ target }) => row.current?.contains(target as Node) || setOpen(undefined),
      options,
    );
    return () => listening.abort();
  }, [isOpen]);

  return (
    <div ref={row} className="ed-row" style={{ minHeight: 54 }}>
      {(Object.entries(style) as [StyleProperty, string][]).map(([property, value]) => (
        <ToolButton
          key={property}
          label={CONTROLS[property].label}
          aria-description={nameOf(CONTROLS[property], value)}
          aria-expanded={property === open}
          onClick={() => setOpen(property === open ? undefined : property)}
        >
          {shown(CONTROLS[property], value)}
        </ToolButton>
      ))}
      {isOpen && (
        <div className="ed-row ed-choices">
          {Object.entries(CONTROLS[open].choices).map(([name, value]) => (
            <Button
              key={name}
              aria-label={name}
              title={name}
              aria-pressed={value === style[open]}
              onClick={() => {
                row.current?.querySelector<HTMLElement>('[aria-expanded=true]')?.focus();
                onChoose({ [open]: value });
                setOpen(undefined);
              }}
            >
              {shown(CONTROLS[open], value)}
            </Button>
          ))}
        </div>
      )}
    </div>
  );
}
