// The gesture library stays out of the web's start: a screen that needs it brings its own root.
export { View as GestureRoot } from 'react-native';
