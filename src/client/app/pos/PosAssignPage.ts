/*
 * Turns this device into a point of sale, or undoes that. `createWidget` picks the content:
 * without a stored access client it offers `AssignForm`, otherwise the removal or a hint that the
 * removal isn't possible. The assignment lives in two places, on the server and in
 * `Configuration`, and both flows change the server first and the device afterwards. Before
 * writing, they check again whether the device's state has changed since the page was opened.
 */
import { tellKept } from '@/client/ui/notices/tellKept';
import { Page } from '@/client/ui/Page';
import type { WriteOptions } from '@/client/ui/PageWriter';
import { isStillTill } from '@/client/utils/access/isStillTill';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { getKnownMediums } from '@/client/utils/compatibility/passwords';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { isStatus, nullIfNotFound } from '@/client/utils/errorQueries';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column, pageHint } from '@/client/widgets/forms/column';
import { type ActivatedClient, ClientsApi } from '@/rest/api/access/ClientsApi';
import { isOlderThan } from '@/rest/isOlderThan';
import type { AccessClient, AccessClientType, ClientActivationData } from '@/rest/model/access/AccessClient';
import { ClientStatusEnum } from '@/rest/model/enums';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import { AssignForm } from './AssignForm';

const channel = 'mobile';

/** Assigns this device to the user as a point of sale, or removes the assignment. */
export class PosAssignPage extends Page {
  protected override readonly title = 'CONFIGURATION.posActivationHeading';

  /**
   * A device that belongs to somebody else is released here only if the user may manage points of
   * sale and the server no longer counts it as one. The removal then works without client data, so
   * only the device is cleared.
   */
  protected override async createWidget(): Promise<Content> {
    if (!Configuration.hasAccessClient()) return this.offerAssignment(await this.loadActivationData());
    if (Configuration.ownsAccessClient()) return this.offerUnassignment(await this.loadClient());
    // The server shows an access client only to its owner. To all others, it would say that there is none.
    if (!Configuration.canManagePos() || (await this.load(isStillTill, {}))) return refuseUnassignment();
    return this.offerUnassignment(null);
  }

  /** Servers before 4.16 send only the types of access clients: the user can activate a client, but not create one. */
  private async loadActivationData(): Promise<ClientActivationData> {
    if (!isOlderThan(16, 0)) return this.load(ClientsApi.getClientsDataForActivation, { channel });
    return { types: await this.load(ClientsApi.listClientTypesForUser, { user: 'self', channel }) };
  }

  /**
   * Checks the obstacles from general to personal: no client left to get, no means to receive a
   * code, no permission. The form is built only if none applies.
   */
  private offerAssignment(data: ClientActivationData): Content {
    const { types = [], dataForSendingOtp } = data;
    const hasUnassigned = types.some((type) => type.hasUnassigned);
    // An empty list of types doesn't count as having reached the maximum; it goes on to the checks
    // below.
    if (types.length > 0 && !hasUnassigned && !types.some((type) => type.canActivateNew)) {
      this.notificationHandler.deferToNextPage().showInfo(message('CONFIGURATION.maxAccessClientReached'));
      return column();
    }
    // Creating a client needs a verification code, which must be sent through some medium. An
    // unassigned client is activated with a code the user already has, so then the lack of mediums
    // doesn't matter.
    if (!hasUnassigned && getKnownMediums(dataForSendingOtp?.mediums).length === 0) {
      this.showErrorOnArrival('CONFIGURATION.error.noMediumsForActivateClient');
      return column();
    }
    // Either the general permission or a single type that the user can manage is enough.
    if (!MobilePermissions.hasPermission('assignPos') && !types.some((type) => type.canManage)) {
      return column(pageHint(message('CONFIGURATION.cannotActivatePos')));
    }
    // Only spaces around the code are removed; leading zeros stay, so ` 0042 ` becomes `0042`.
    const form = new AssignForm(this, data, (code, newType) => this.assign(code.trim(), newType));
    return column(pageHint(message('CONFIGURATION.assignPosHint')), ...form.parts);
  }

  private async assign(code: string, newType: AccessClientType | null): Promise<void> {
    // Another tab of the browser may have assigned this device meanwhile.
    if (Configuration.hasAccessClient()) return this.layout.reload();
    this.notificationHandler.hideNotice();
    this.inputs.clearValidationMarks();
    // Refused here without a request. Both code inputs of the form are registered under `code`,
    // and the visible one takes the mark.
    if (code === '') {
      const label = message('CONFIGURATION.assignCode');
      this.inputs.refuseField('code', message('GENERAL.error.required', label));
      return;
    }
    // The same device id is sent to the server and stored with the token, so the two sides must
    // not use different values.
    const prefix = DeviceHelper.getDeviceId();
    try {
      await this.activate({ code, prefix }, newType, {
        // Given to `write` so that the token is stored from the server's answer itself. Without
        // it, the client would be active on the server while this device didn't know of it.
        keepSecret: ({ accessClient, token = null }) =>
          Configuration.setAccessClient(accessClient?.id ?? null, prefix, token, Actor.current.userId),
      });
      tellKept('CONFIGURATION.posAssigned');
      this.navigation.back();
    } catch (error) {
      // Not found means that no client belongs to the code, which the user can correct, so the
      // field is marked. Other errors go on to the caller, and the page stays open in both cases.
      if (!isStatus(error, ResponseHttpStatus.NOT_FOUND)) throw error;
      this.inputs.refuseField('code', message('CONFIGURATION.error.invalidActivationCode'));
    }
  }

  /**
   * Both requests answer with an `ActivatedClient`, so `assign` can treat them alike. Only
   * creating needs the id of a type.
   */
  private activate(
    createClientParams: { code: string; prefix: string },
    newType: AccessClientType | null,
    options: WriteOptions<ActivatedClient>,
  ): Promise<ActivatedClient> {
    if (!newType) return this.write(ClientsApi.activateClient, createClientParams, options);
    const type = newType.id ?? '';
    return this.write(ClientsApi.createAndActivateClient, { type, createClientParams }, options);
  }

  /** Null if the server has removed or unassigned the access client. */
  private async loadClient(): Promise<AccessClient | null> {
    const key = Configuration.getAccessClientId() ?? '';
    // Only the not-found answer is turned into null; the status check below then passes null
    // through unchanged.
    const client = await this.load(ClientsApi.viewClient, { key }).catch(nullIfNotFound);
    const { REMOVED, UNASSIGNED } = ClientStatusEnum;
    return client?.status === REMOVED || client?.status === UNASSIGNED ? null : client;
  }

  /**
   * Without a client, the error is shown but the button is still offered, so that the device can
   * be freed from an assignment the server no longer has.
   */
  private offerUnassignment(client: AccessClient | null): Content {
    if (!client) this.showErrorOnArrival('CONFIGURATION.error.noAccessClientAvailable');
    else if (!client.canUnassign) return refuseUnassignment();
    const key = 'CONFIGURATION.unassignPos';
    const top = pageHint(message('CONFIGURATION.unassignPosHint'));
    // Also true without a client, since there is then nothing to confirm on the server. In that
    // case the button only clears the device.
    if (!client?.confirmationPasswordInput) {
      const onTap = () => (client ? this.unassign(client, null) : this.forgetClient(null));
      return column(top, new ActionPanel({ key, onTap }));
    }
    const form: AuthenticationForm = new AuthenticationForm(client.confirmationPasswordInput, {
      confirmText: message(key),
      // The form refers to itself here, which works because the handler runs only after the
      // constant has been set.
      onSubmit: () => this.unassign(client, form),
    });
    form.setDependentStyle('noSpace').setVisible(true);
    return column(top, form);
  }

  private async unassign(client: AccessClient, form: AuthenticationForm | null): Promise<void> {
    // Read before the first wait, so that the password is the one the user submitted.
    const confirmationPassword = form?.getConfirmationPassword() ?? null;
    // By now, the access client may be another phone's, which must go on working.
    if (!(await this.loadForWrite(isStillTill, {}))) return this.forgetClient(null);
    // If the server refuses, for instance because of a wrong password, the error ends the method
    // and the device keeps its assignment.
    await this.write(ClientsApi.unassignClient, { key: client.id ?? '', confirmationPassword });
    await this.forgetClient(form);
  }

  /**
   * Clears the device first, so that it is released even if the user takes long over the offer to
   * store the password. That offer is made only after a confirmed removal; the page is left last.
   */
  private async forgetClient(form: AuthenticationForm | null): Promise<void> {
    Configuration.setAccessClient(null, null, null, null);
    if (form) await this.wait(form.offerToStorePassword());
    this.backWithInfo(message('CONFIGURATION.posUnassigned'));
  }

  /**
   * Deferred because the content is still being built when this is called; a message shown right
   * away could be lost when the page appears.
   */
  private showErrorOnArrival(key: PlainKey): void {
    this.notificationHandler.deferToNextPage().showError(message(key));
  }
}

const refuseUnassignment = () => column(pageHint(message('CONFIGURATION.cannotUnassignPos')));
