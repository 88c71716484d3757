module.exports = (api) => {
  const isWeb = api.caller((caller) => caller?.platform === 'web');
  // The preset adds the worklets plugin by itself. For the browser it is added here instead, told to
  // leave out the source text of every worklet, which only the native UI thread reads.
  return {
    presets: [['babel-preset-expo', isWeb ? { worklets: false, reanimated: false } : {}]],
    plugins: isWeb ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
