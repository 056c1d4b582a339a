/*
 * Shows a form for the server's address and switches the application to that server. `submit`
 * looks for a server at the typed address, asks for confirmation if `losesMembers` says so, and
 * then changes the server and opens the page that loads the general data. Both waits behind the
 * loading panel use the turn `search`, which also keeps a second submission from starting
 * meanwhile. If the address is locked, the page only displays it.
 */
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Page } from '@/client/ui/Page';
import { withoutWayBack } from '@/client/ui/withoutWayBack';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { element } from '@/client/widgets/core/element';
import { Separator } from '@/client/widgets/display/Separator';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { LoadMode } from '@/rest/restHooks';
import { trimToEmpty } from '@/utils/MobileUtils';
import { pause } from '@/utils/pause';
import { changeServer, findServer, losesMembers } from './changeServer';

/** How long the loading panel stays after a response, in ms: after a quick response, it would otherwise only flash. */
const ANSWER_DELAY = 750;

const TEXT_STYLE = 'infoBoxLabelNormalLeft textClip';
const RIGHT_STYLE = 'infoBoxLabelNormalRight';

/** Asks the user for the server's address, and opens the application if a server responds there. */
export class GuestConfigurationPage extends Page {
  protected override readonly title = 'CONFIGURATION.heading';
  private readonly search = this.createTurn();

  /**
   * Back closes the application instead of opening an earlier page.
   */
  protected override readonly onBack = DeviceHelper.exitApp;

  protected override createWidget(): HTMLElement {
    // Locked means that an address is stored and an access client exists. The field is then
    // read-only, the submit button is hidden and the hint says that the address can't be changed.
    const isLocked = Configuration.getAppUrl() !== null && Configuration.hasAccessClient();
    const logo = element('div', 'customHeader');
    const image = element('img', 'packageLogo');
    image.src = 'img/logo.png';
    image.alt = '';
    logo.append(image);

    const address = this.createAddressField(isLocked);
    const submit = () => this.submit(trimToEmpty(address.getText()));
    address.addEnterHandler(submit);
    const form = new FormPanel();
    form.add(address);
    const actions = new ActionPanel({ key: 'CONFIGURATION.submit', onTap: submit });
    actions.setVisible(!isLocked);

    const page = element('div');
    page.append(logo, form.element, createInfoBox(isLocked), actions.element);
    return page;
  }

  private createAddressField(isLocked: boolean): TextField {
    // Not a `UrlField`, because that would add a scheme to the address: `findServer` tries which scheme is right.
    const field = this.inputs.registerField(new TextField(message('CONFIGURATION.tesmarUrl')), 'url');
    field.setInputType('url');
    field.setText(Configuration.getAppUrl());
    field.setReadOnly(isLocked);
    return field;
  }

  private async submit(appUrl: string): Promise<void> {
    // The button and the Enter key both lead here, so a repeated tap is ignored while a search is
    // running.
    if (this.search.isRunning) return;
    this.notificationHandler.hideNotice();
    this.inputs.clearValidationMarks();
    if (!appUrl) {
      this.inputs.refuseField('url', message('CONFIGURATION.tesmarUrlRequired'));
      return;
    }
    // Both run side by side, so the pause is a minimum and not an addition: an answer after 200 ms
    // is shown after 750 ms, one after 2000 ms without further delay. If the search throws, the
    // error comes through at once.
    const search = Promise.all([findServer(appUrl), pause(ANSWER_DELAY)]);
    const [server] = await this.waitBehindPanel(search);
    if (!server) {
      this.inputs.refuseField('url', message('GENERAL.error.connection'));
      return;
    }
    // The change has to be finished before the next page opens, because that page loads its data
    // from the new server.
    const enter = async () => {
      await this.waitBehindPanel(changeServer(this, appUrl, server));
      this.navigation.open(MobilePageAnchor.LOAD_GENERAL_DATA);
    };
    // If members would be lost, `enter` is only handed to the confirmation, and the old server
    // stays in place until the user agrees.
    if (await this.wait(losesMembers(server)))
      this.notificationHandler.confirm(message('CONFIGURATION.changeServer'), enter);
    else await enter();
  }

  private waitBehindPanel<T>(answer: Promise<T>): Promise<T> {
    return withoutWayBack(this.search.wait(answer, LoadMode.FULL));
  }
}

function createInfoBox(isLocked: boolean): HTMLElement {
  const texts = isLocked
    ? (['CONFIGURATION.posUrlCannotBeChanged'] as const)
    : (['CONFIGURATION.enterTesmarUrl', 'CONFIGURATION.enterTesmarDemo'] as const);
  const version = element('div', RIGHT_STYLE, message('CONFIGURATION.version', Configuration.getVersion()));
  const build = element('div', RIGHT_STYLE, message('UI.buildNumber', Configuration.getBuildNumber()));
  // The build number stays hidden until the version is tapped; another tap hides it again.
  build.hidden = true;
  version.addEventListener('click', () => {
    build.hidden = !build.hidden;
  });
  const box = element('div', 'infoBox');
  box.append(
    ...texts.map((key) => element('p', TEXT_STYLE, message(key))),
    new Separator().element,
    version,
    build,
  );
  return box;
}
