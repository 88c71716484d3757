import { NavigationContext } from '@react-navigation/native';
import { type ComponentProps, type ComponentType, use, useEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { SpokenBox } from '@/components/display/SpokenBox';
import { LoadingOverlay } from '@/components/overlays/LoadingOverlay';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { PlainText } from '@/components/text/PlainText';
import { logError } from '@/foundation/logger';
import { siteColors } from '@/styles/appColors';

// biome-ignore lint/suspicious/noExplicitAny: the bound of a component with any properties
type AnyComponent = ComponentType<any>;

interface LoadOptions {
  /** False for what `preloadAll` leaves alone: it loads when it is first drawn. */
  isPreloaded?: boolean;
  /** For a part of a text: no spinner while it loads. */
  isQuiet?: boolean;
  /** For a sheet with `isOpen` and `onClose`: nothing shows until it is to open, and a failure shows in its place. */
  isSheet?: boolean;
  /** For a screen whose way back is part of its chunk: when that fails to load, "Back" is offered. */
  hasOwnHeader?: boolean;
}

const toPreload: (() => Promise<void>)[] = [];
let hasPreloadBegun = false;

/**
 * A component whose code is a chunk of its own: `loadable(() => import('./Calendar'), 'Calendar')`.
 * Not `React.lazy`: Suspense holds a first opening back for 300 ms, also when the chunk is there already.
 */
export function loadable<Name extends string, Module extends Record<Name, AnyComponent>>(
  importModule: () => Promise<Module>,
  name: Name,
  { isPreloaded = true, isQuiet = false, isSheet = false, hasOwnHeader = false }: LoadOptions = {},
): ComponentType<ComponentProps<Module[Name]>> {
  let loaded: AnyComponent | undefined;
  const load = async () => {
    loaded ??= (await importModule())[name];
  };
  if (isPreloaded) toPreload.push(load);
  // `npm start` has no service worker that keeps all chunks for offline use. So a component that is declared in a chunk
  // which loads after `preloadAll` has begun, such as the report's editors, is fetched at once.
  if (process.env.NODE_ENV === 'development' && isPreloaded && hasPreloadBegun) load().catch(() => {});

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each component, when a module loads
  return function Loadable(props) {
    const [state, setState] = useState({ Loaded: loaded, hasFailed: false });
    const { Loaded, hasFailed } = state;
    useEffect(() => {
      if (Loaded || hasFailed) return;
      load().then(
        () => setState({ Loaded: loaded, hasFailed: false }),
        (error) => {
          logError(`The code of ${name} could not be loaded: ${error}`);
          setState({ Loaded: undefined, hasFailed: true });
        },
      );
    }, [Loaded, hasFailed]);
    if (Loaded) return <Loaded {...props} />;
    const { isOpen, onClose } = props as { isOpen: boolean; onClose: () => void };
    if (hasFailed) {
      const retry = () => setState({ Loaded: undefined, hasFailed: false });
      const message = <NotLoaded offersBack={hasOwnHeader} onRetry={retry} />;
      return isSheet ? (
        <SlideUpModal aria-label="Not loaded" visible={isOpen} onDismiss={onClose}>
          {message}
        </SlideUpModal>
      ) : (
        message
      );
    }
    if (isSheet) return <LoadingOverlay loading={isOpen} />;
    return isQuiet ? null : <Spinner aria-label="Loading" color={siteColors.blue500} style={styles.page} />;
  };
}

/**
 * Fetches the chunks one after the other, also those of components that are declared in a fetched one. A chunk that
 * fails is fetched again when its component is drawn.
 */
export async function preloadAll(): Promise<void> {
  hasPreloadBegun = true;
  for (let load = toPreload.shift(); load; load = toPreload.shift()) {
    await load().catch(() => {});
    // Lets taps through between two chunks.
    await new Promise((resolve) => setTimeout(resolve, 10));
  }
}

const NOT_LOADED = 'This could not be loaded. Please check your internet connection.';

function NotLoaded({ offersBack, onRetry }: { offersBack: boolean; onRetry: () => void }) {
  const navigation = use(NavigationContext);
  const link = (text: string, onPress: () => void) => (
    <Pressable role="button" onPress={onPress} style={styles.button}>
      <PlainText style={[styles.text, styles.link]}>{text}</PlainText>
    </Pressable>
  );
  return (
    <SpokenBox message={NOT_LOADED} style={styles.page}>
      <PlainText style={styles.text}>{NOT_LOADED}</PlainText>
      {link('Try again', onRetry)}
      {offersBack && link('Back', () => navigation?.goBack())}
    </SpokenBox>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  text: { fontSize: 16, textAlign: 'center', color: siteColors.darkerGrey },
  button: { padding: 12 },
  link: { color: siteColors.blue500, fontWeight: '600' },
});
