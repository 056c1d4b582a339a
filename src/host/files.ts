/** A file of the package, or null. Web views that open the page from a file have no other way to read one. */
export function readPackageFile(path: string): Promise<string | null> {
  return new Promise((resolve) => {
    const request = new XMLHttpRequest();
    request.open('GET', path);
    // A file has no status.
    request.onload = () => resolve(request.status < 300 ? request.responseText : null);
    request.onerror = () => resolve(null);
    request.send();
  });
}

export function loadFileContent(path: string, callback: (content: string) => void): void {
  readPackageFile(path).then((content) => {
    if (content !== null) callback(content);
  });
}
