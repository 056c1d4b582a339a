/*
 * Edits the print settings that `Configuration` keeps. `createWidget` connects the fields and has
 * `showSettings` fill them; after that, a change of the printer runs `refresh`, and the footer
 * switch decides whether the footer can be edited. Changes stay on the screen until the user saves
 * them, whereas removing the printer is stored at once. After loading, saving and removing,
 * `saved` takes a snapshot of footer and printer, with which the screen must agree before a test
 * page is printed.
 */
import { Page } from '@/client/ui/Page';
import { getDeviceIdentifier } from '@/client/utils/device/bluetooth';
import type { CommandBuilder } from '@/client/utils/print/CommandBuilder';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { PrintHelper } from '@/client/widgets/print/PrintHelper';
import { isTrue } from '@/utils/MobileUtils';
import { PrinterField } from './PrinterField';
import { sampleTransaction } from './sampleTransaction';

/** The user chooses the printer for receipts, which of them are printed automatically, and the text at their end. */
export class PrintSettingsPage extends Page {
  protected override readonly title = 'CONFIGURATION.print.settingsHeading';
  protected override readonly floatsNotices = true;
  private readonly printer = new PrinterField(Configuration.getUserPrintSettings().currentPrinter ?? null);
  private readonly autoPrintOnReceive = createSwitch('CONFIGURATION.print.autoPrintOnReceive');
  private readonly autoPrintOnPayment = createSwitch('CONFIGURATION.print.autoPrintOnMake');
  private readonly customFooter = createSwitch('CONFIGURATION.print.useCustomFooter');
  private readonly switches = [this.autoPrintOnReceive, this.autoPrintOnPayment, this.customFooter];
  private readonly footer = new TextAreaField(message('CONFIGURATION.print.footer'));
  private readonly testPanel = new ActionPanel();
  private readonly removeButton = new ActionButton({
    key: 'CONFIGURATION.removePrinter',
    isSecondary: true,
    onTap: () => this.remove(),
  });
  /**
   * The footer and printer as they were last loaded or stored. The printer is kept as its
   * identifier, so that another object for the same device counts as the same printer.
   * `showSettings` replaces these first values.
   */
  private saved = { footer: '', printer: getDeviceIdentifier(null) };

  protected override createWidget(): Content {
    this.footer.setRows(2);
    this.printer.addChangeHandler(() => this.refresh());
    this.customFooter.addChangeHandler(() => this.customFooterChangeHandler());
    PrintHelper.addPrintButton(this.testPanel, (builder) => this.addTestPage(builder), {
      text: message('CONFIGURATION.print.testPage'),
      isSecondary: true,
      force: true,
    });
    this.showSettings();
    const form = new FormPanel(this.printer, ...this.switches, this.footer);
    form.addFormStyle('mediumSpace');
    return column(
      pageHint(message('CONFIGURATION.print.settingsHint')),
      form,
      this.testPanel,
      new ActionPanel(
        { key: 'CONFIGURATION.saveSettings', onTap: () => this.saveHandler() },
        this.removeButton,
      ),
    );
  }

  /**
   * The order matters. `refresh` replaces the footer by the default text if the custom footer is
   * off, so it has to run after the switch and the text are set. The snapshot comes last, since it
   * must hold the footer that the field really shows; otherwise the test page would be refused
   * without any change by the user.
   */
  private showSettings(): void {
    const settings = Configuration.getUserPrintSettings();
    this.autoPrintOnReceive.setValue(isTrue(settings.autoPrintOnReceive));
    this.autoPrintOnPayment.setValue(isTrue(settings.autoPrintOnPayment));
    this.customFooter.setValue(isTrue(settings.customFooter));
    this.footer.setText(settings.footer ?? null);
    this.refresh();
    this.saved = this.readTested();
  }

  /** Without a printer, all other settings are hidden. */
  private refresh(): void {
    const hasPrinter = this.printer.getValue() !== null;
    for (const part of [...this.switches, this.footer, this.testPanel, this.removeButton])
      part.setVisible(hasPrinter);
    // The switches are turned off and not only hidden, so that a printer chosen afterwards doesn't
    // start with the choices made for the one before. The next call then puts the default footer
    // back.
    if (!hasPrinter) for (const box of this.switches) box.setValue(false);
    this.customFooterChangeHandler();
    ScriptBridge.refreshScroll(false);
  }

  /**
   * Switching the custom footer off replaces the user's text by the default one and locks the
   * field. Switching it on keeps the text that is there, so the user starts from the default.
   */
  private customFooterChangeHandler(): void {
    const isCustom = this.customFooter.getValue();
    this.footer.setReadOnly(!isCustom);
    if (isCustom) this.footer.adjustHeight();
    else this.footer.setText(message('CONFIGURATION.print.defaultFooter'));
  }

  private saveHandler(): void {
    const currentPrinter = this.printer.getValue();
    const customFooter = this.customFooter.getValue();
    // The footer is stored only if it's custom. Otherwise the field shows the default text but
    // null is stored, and `showSettings` gets the default text from the translations again.
    const others = {
      autoPrintOnPayment: this.autoPrintOnPayment.getValue(),
      autoPrintOnReceive: this.autoPrintOnReceive.getValue(),
      customFooter,
      footer: customFooter ? this.footer.getValue() : null,
    };
    // Without a printer the settings are stored empty, just as `remove` does, so no switch or
    // footer outlasts its printer.
    Configuration.setUserPrintSettings(currentPrinter ? { currentPrinter, ...others } : {});
    this.saved = this.readTested();
    this.inputs.markSent();
    this.notificationHandler.showInfo(message('CONFIGURATION.settingsSaved'));
  }

  /**
   * Works without the save button. The field is emptied first, because `refresh` reads from it
   * whether there is a printer, and the snapshot is taken last, because `refresh` changes the
   * footer.
   */
  private remove(): void {
    this.printer.setValue(null);
    Configuration.setUserPrintSettings({});
    this.refresh();
    this.saved = this.readTested();
    this.notificationHandler.showInfo(message('CONFIGURATION.print.removed'));
  }

  /** The test page is printed with the saved settings, so these must be the ones on the screen. */
  private addTestPage(builder: CommandBuilder): CommandBuilder | null {
    // Only footer and printer count: after a change of an automatic printing switch alone, the
    // test page is still printed. If the saved footer is "Thanks" and the field says "Goodbye",
    // the user is told to save first, and null is returned instead of a receipt.
    const { footer, printer } = this.readTested();
    if (footer === this.saved.footer && printer === this.saved.printer) {
      return builder.addPaymentReceipt(sampleTransaction);
    }
    this.notificationHandler.showError(message('CONFIGURATION.print.saveSettingsBeforeTest'));
    return null;
  }

  /** The settings that make a difference to the test page. */
  private readTested(): typeof this.saved {
    return { footer: this.footer.getValue(), printer: getDeviceIdentifier(this.printer.getValue()) };
  }
}
