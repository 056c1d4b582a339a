import type { Parameters } from '@/client/model/Parameters';
import type { HttpRequestData } from '@/rest/api/customization/OperationsApi';

/** The prefix of page parameters that are meant for the form of a custom operation or wizard, not for its page. */
const MARKER = '_mobileOpParam_';

export function toRunParameter(name: string): string {
  return MARKER + name;
}

/** The values that a link or another page passed for the form, by the names of the fields. */
export function getRunParameters(parameters: Parameters): Map<string, string | null> {
  return new Map(
    parameters
      .getKeys()
      .filter((key) => key.includes(MARKER))
      .map((key) => [key.replace(MARKER, ''), parameters.getString(key)]),
  );
}

/** The data that another site sent when it redirected the user back to the application. */
export function toHttpRequestData(parameters: Parameters): HttpRequestData {
  return {
    parameters: Object.fromEntries(getRunParameters(parameters)),
    headers: readHeaders(parameters.getString('headers') ?? ''),
    body: parameters.getString('body'),
  };
}

/** Reads "Name:value,Name:value". Values may contain colons, and also commas if no further "Name:" follows. */
function readHeaders(text: string): Record<string, string> {
  const headers = text.split(/,(?=\s*[\w-]+:)/).map((part) => /^\s*([\w-]+):(.*)$/s.exec(part));
  return Object.fromEntries(headers.flatMap((header) => (header ? [[header[1], header[2]]] : [])));
}
