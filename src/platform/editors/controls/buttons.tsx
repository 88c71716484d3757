import type { ComponentProps, ReactNode } from 'react';
import { Icon, type IconName } from './Icon';

export const Button = (props: ComponentProps<'button'>) => <button type="button" {...props} />;

type Labelled = ComponentProps<'button'> & { label: string };

export const IconButton = ({ label, icon, ...rest }: Labelled & { icon: IconName }) => (
  <Button aria-label={label} title={label} {...rest}>
    <Icon name={icon} />
  </Button>
);

/** An icon, or `children`, over its label. */
export const ToolButton = ({ label, icon, children, ...rest }: Labelled & { icon?: IconName }) => (
  <Button className="ed-item" {...rest}>
    <span className="ed-value" aria-hidden="true">
      {icon ? <Icon name={icon} /> : children}
    </span>
    {label}
  </Button>
);

export const Hint = ({ children }: { children: ReactNode }) => <p className="ed-hint">{children}</p>;

interface SliderProps {
  label: string;
  value: number;
  min: number;
  onChange(value: number): void;
}

/** Whole numbers up to 100. */
export const Slider = ({ label, value, min, onChange }: SliderProps) => (
  <>
    <input
      type="range"
      aria-label={label}
      min={min}
      max={100}
      value={value}
      onChange={({ target }) => onChange(target.valueAsNumber)}
    />
    <span className="ed-figure" aria-hidden="true">
      {value}
    </span>
  </>
);
