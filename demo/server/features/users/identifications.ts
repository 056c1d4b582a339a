import type { Feature } from '../../Feature';

/** What members show to a payer as a QR code. */
export const identifications: Feature = (bank) => {
  bank.views.userData.add((member) => {
    const [account] = bank.ledger.accountsOf(member);
    if (!account) return null;
    return {
      principalsAllowingQRCode: [
        { value: account.number, type: { internalName: 'accountNumber', name: 'Account number' } },
        { value: member.username, type: { internalName: 'username', name: 'Login name' } },
      ],
    };
  });
};
