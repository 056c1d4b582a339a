/*
 * Asks a separate service, whose address comes from the build options, how well the application's
 * version suits the server's, and passes the level to a callback. checkCompatibility turns that
 * callback into a promise and shares it while it is pending, so each path has to call receive:
 * otherwise later checks of the same server would wait forever.
 */
import { AppCompatibility } from '@/client/model/AppCompatibility';
import { getProperty, getVersion, Property } from '@/client/utils/store/buildOptions';
import { HttpMethod } from '@/rest/HttpMethod';
import { constantOf } from '@/rest/model/enums/serverEnum';
import { JSONUtils } from '@/rest/model/json/JsonHelper';
import { RequestHeader } from '@/rest/RequestHeader';
import { restSettings } from '@/rest/restHooks';
import { withoutSlash } from '@/rest/rootAddress';
import { sendHttp } from '@/rest/sendHttp';

const TIMEOUT = 5000;

/** Asks whether this version of the application works with the server. */
export const CompatibilityRequest = {
  /** Any error counts as full compatibility, so that nobody is locked out because the service can't be reached. */
  send(receive: (level: AppCompatibility) => void): void {
    const service = getProperty(Property.COMPATIBILITY_URL);
    const rootUrl = restSettings.getRootUrl();
    // Here receive runs before send returns.
    if (!service || !rootUrl) {
      receive('FULL');
      return;
    }
    // An empty version is sent as the text "null".
    const address = `${withoutSlash(service)}/app/guest/mobile-compatibility/check?tesmarVersion=${restSettings.getServerVersion()}&mobileVersion=${getVersion() || null}&tesmarUrl=${encodeURI(rootUrl)}`;
    const request = { method: HttpMethod.GET, address, timeout: TIMEOUT };
    sendHttp(request, {
      onAnswer({ status, text, getHeader }) {
        const isAnswer = status === 200 && getHeader(RequestHeader.CONTENT_TYPE) === 'application/json';
        const level = isAnswer ? JSONUtils.parse<{ level?: string } | null>(text, null)?.level : null;
        // A missing level, or one that AppCompatibility doesn't list, gives null and so ends as
        // FULL.
        receive(constantOf(AppCompatibility, level) ?? 'FULL');
      },
      onFailure: () => receive('FULL'),
    });
  },
};
