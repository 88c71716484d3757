/** What the bundler makes of a font file: the number or address of an asset. */
declare module '*.ttf' {
  const asset: number;
  export default asset;
}
