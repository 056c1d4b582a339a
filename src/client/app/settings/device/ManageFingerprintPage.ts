/*
 * Shows which passwords are stored behind biometrics and lets the user remove them or switch
 * related settings. The entries are chosen once, when the widget is built, from the passwords
 * stored at that time. The two switches change a local setting and then refresh their own button,
 * whereas a removal changes which entries apply and so reloads the page. Each switch is described
 * by a function that reads the current settings anew, which keeps texts and action in step.
 */
import { FingerprintType } from '@/client/model/access/FingerprintType';
import { Icon } from '@/client/model/Icon';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column, pageHint } from '@/client/widgets/forms/column';
import { type MenuEntry, MenuList } from '@/client/widgets/lists/MenuList';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';

const { getText, isPasswordStored } = FingerprintHelper;

/** A menu entry that switches a setting: its texts, and what the next tap does. */
interface Switch {
  readonly text: string;
  readonly description: string;
  /**
   * Tells what the tap has done, so it belongs to the state before apply.
   */
  readonly notice: string;
  apply(): void;
}

/** The passwords that are protected by biometrics, and whether the application offers to store more. */
export class ManageFingerprintPage extends Page {
  protected override readonly title = () => getText('MANAGE_HEADING');

  /**
   * A function, so that the stored passwords are looked up when the value is needed and not when
   * the page is created.
   */
  protected override readonly floatsNotices = () => Configuration.hasStoredPasswordTypes();

  protected override createWidget(): Content {
    // The page can't do anything without biometrics, so it refuses to open even if something
    // navigates to it directly.
    if (!Configuration.getBiometricType())
      throw new PageNotAvailableException('This phone has no biometrics');
    const hasLogin = isPasswordStored(FingerprintType.LOGIN);
    const hasConfirmation = isPasswordStored(FingerprintType.CONFIRMATION);
    // With both passwords stored, nothing is left to offer, so the switch for offers is omitted,
    // and each removal names its password. With one stored, the plain REMOVE text is enough.
    const hasBoth = hasLogin && hasConfirmation;
    return column(
      (hasLogin || hasConfirmation) && pageHint(getText('HINT')),
      new MenuList([
        !hasBoth && this.createSwitch(Icon.INFORMATION, getOffersSwitch),
        hasLogin && this.createSwitch(Icon.UNLOCK, getQuickLoginSwitch),
        hasLogin && this.getRemoveEntry(FingerprintType.LOGIN, hasBoth ? 'REMOVE_LOGIN' : 'REMOVE'),
        hasConfirmation &&
          this.getRemoveEntry(FingerprintType.CONFIRMATION, hasBoth ? 'REMOVE_CONFIRMATION' : 'REMOVE'),
      ]).setDependentStyle('noSpace'),
    );
  }

  private createSwitch(icon: Icon, getSwitch: () => Switch): ActionButton {
    const button = new ActionButton({ icon });
    const show = () => {
      const { text, description } = getSwitch();
      button.setText(text);
      button.setDescription(description);
    };
    button.setClickHandler(() => {
      // Action and notice must be read before apply runs. Read afterwards, they would belong to
      // the opposite change, and a user who has just disabled something would be told that it is
      // enabled.
      const { apply, notice } = getSwitch();
      apply();
      // Asks for the switch again, so the button now shows the texts for the way back.
      show();
      this.notificationHandler.showInfo(notice);
    });
    show();
    return button;
  }

  private getRemoveEntry(
    use: FingerprintType,
    usage: 'REMOVE' | 'REMOVE_LOGIN' | 'REMOVE_CONFIRMATION',
  ): MenuEntry {
    return {
      icon: Icon.KEY,
      text: getText(usage),
      description: getText(`${usage}_DESCRIPTION`),
      onTap: async () => {
        // The reload waits for the removal, because the new page decides on its entries by what is
        // still stored.
        await this.wait(FingerprintHelper.removeStoredPassword(use));
        reloadWithNotice(getText('REMOVED'));
      },
    };
  }
}

function getOffersSwitch(): Switch {
  const isOff = Configuration.getSettings().disabledFingerprintNotifications;
  // The verb names what the tap will do, not the present state. If the offers are off, it is
  // ENABLE, which leads to the keys ENABLE_NOTIFICATIONS and NOTIFICATIONS_ENABLED.
  const verb = isOff ? 'ENABLE' : 'DISABLE';
  return {
    text: getText(`${verb}_NOTIFICATIONS`),
    description: getText(`${verb}_NOTIFICATIONS${getUseToOffer()}_DESCRIPTION`),
    notice: getText(`NOTIFICATIONS_${verb}D`),
    apply: () => Configuration.setDisabledFingerprintNotifications(!isOff),
  };
}

/**
 * A part of the description's key. It names login or confirmation, whichever has no stored password yet, and is empty
 * if neither has one.
 */
function getUseToOffer(): '' | '_LOGIN' | '_CONFIRMATION' {
  // With both passwords stored this would answer _CONFIRMATION too, but the page doesn't create
  // the switch in that case.
  if (isPasswordStored(FingerprintType.LOGIN)) return '_CONFIRMATION';
  return isPasswordStored(FingerprintType.CONFIRMATION) ? '_LOGIN' : '';
}

function getQuickLoginSwitch(): Switch {
  const { quickLogin } = Configuration.getSettings();
  return {
    text: message(quickLogin ? 'CONFIGURATION.disableQuickLogin' : 'CONFIGURATION.enableQuickLogin'),
    description: getText(quickLogin ? 'DISABLE_QUICK_LOGIN_DESCRIPTION' : 'ENABLE_QUICK_LOGIN_DESCRIPTION'),
    notice: quickLogin
      ? message('CONFIGURATION.disableQuickLogin.information')
      : getText('ENABLE_QUICK_LOGIN_INFORMATION'),
    // Sets the opposite of the value read above, so a switch object is good for one tap. The click
    // handler fetches a new one each time.
    apply: () => Configuration.setQuickLogin(!quickLogin),
  };
}
