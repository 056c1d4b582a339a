// The core and the first pages come in one file each: found one import after the other, a page took five round trips.

/** @param {Record<string, string>} roots modules by the names of their files; the earlier one gets what they share */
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
