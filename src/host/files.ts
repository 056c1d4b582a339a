/**
 * The address at which to ask for a file of the package. It differs from build to build, because browsers keep files for
 * days.
 */
export function packageAddress(path: string): string {
  const build = document.querySelector('meta[name=build]')?.getAttribute('content');
  return build ? `${path}?${build}` : path;
}

/**
 * Reads a file of the package; null if there is none. `fetch` doesn't work in web views that open the page from a file.
 */
export function readPackageFile(path: string): Promise<string | null> {
  return new Promise((resolve) => {
    const request = new XMLHttpRequest();
    request.open('GET', packageAddress(path));
    // The status is 0 if the page was opened from a file.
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
