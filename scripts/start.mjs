// Builds the package and serves it with the demonstration server.
await import('./build.mjs');
await import('../dist/demo/server.mjs');
