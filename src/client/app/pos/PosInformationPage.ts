/*
 * Loads the access client stored on this device and shows its name, its activation date and the
 * user it belongs to. The client's data comes from the server, whereas the user is taken from the
 * local `Configuration`.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { column, pageHint } from '@/client/widgets/forms/column';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { ClientsApi } from '@/rest/api/access/ClientsApi';

/** Shows which point of sale this device is, and to whom it belongs. */
export class PosInformationPage extends Page {
  protected override readonly title = 'CONFIGURATION.posInformationHeading';

  protected override async createWidget(): Promise<Content> {
    // Loaded first, because the rows need it. If the request fails, no content is built.
    const client = await this.load(ClientsApi.viewClient, { key: Configuration.getAccessClientId() ?? '' });
    const format = formatter();
    // May be missing. The row with the link to the profile is then left out, while the hint at the
    // end is still shown and gets its name from the formatter.
    const owner = Configuration.getCurrentUser();

    return column(
      new DetailsHead({ picture: { icon: Icon.MOBILE }, title: message('CONFIGURATION.posInformation') }),
      new DetailsBox().addRows(
        [message('CONFIGURATION.accessClientName'), client.name],
        [message('CONFIGURATION.activationDate'), formatMoment(client.activationDate)],
        owner && [message('CONFIGURATION.accessClientUser'), new ProfileLink(owner)],
      ),
      pageHint(message('CONFIGURATION.posInformationTip', format.formatDisplayName(owner))),
    );
  }
}
