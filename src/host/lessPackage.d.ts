/**
 * Declares types for the two internal modules of Less that the theme compiler imports.
 */
declare module 'less/lib/less/index.js' {
  interface Preprocessor {
    render(source: string, options: { javascriptEnabled: boolean }): Promise<{ css: string }>;
  }
  export default function createPreprocessor(environment: undefined, fileManagers: []): Preprocessor;
}

declare module 'less/lib/less/environment/abstract-plugin-loader.js' {
  export default class PluginLoader {}
}
