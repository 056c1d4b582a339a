/**
 * Types the part of `cordova-common` that builds plugin metadata: a `PluginInfo` is made from a
 * plugin's folder and added to a `PlatformJson`, which generates the metadata text.
 */
declare module 'cordova-common' {
  interface Module {
    readonly name: string;
    readonly src: string;
  }
  interface PluginInfo {
    readonly id: string;
    getJsModules(platform: string): readonly Module[];
  }
  interface PlatformJson {
    addPluginMetadata(plugin: PluginInfo): void;
    generateMetadata(): string;
  }
  const common: {
    readonly PluginInfo: new (folder: string) => PluginInfo;
    readonly PlatformJson: new (file: string, platform: string, root: object) => PlatformJson;
  };
  export default common;
}
