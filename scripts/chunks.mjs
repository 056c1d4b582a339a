// Bundles the core and the first pages with their imports, one file each. Otherwise the browser would find the imports
// one after the other, which took a page five round trips.

/**
 * @param {Record<string, string>} roots the main module of each bundled file, by the file's name. A module that several
 * of these files need goes into the first of them.
 */
export function bundleWithImports(roots) {
  let owners;
  const name = (id, graph) => {
    owners ??= findOwners(roots, graph);
    return owners.get(id) ?? null;
  };
  return { includeDependenciesRecursively: false, groups: [{ name, debugName: 'first pages' }] };
}

function findOwners(roots, graph) {
  const owners = new Map();
  const claim = (id, owner) => {
    if (owners.has(id)) return;
    owners.set(id, owner);
    for (const imported of graph.getModuleInfo(id).importedIds) claim(imported, owner);
  };
  for (const [owner, id] of Object.entries(roots)) claim(id, owner);
  return owners;
}
