import type { DeviceActivationModeEnum } from '@/rest/model/enums';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';

export interface DevicePolicy {
  activationMode: DeviceActivationModeEnum;
  /** Whether a phone becomes trusted without a code, which servers support from 4.16 on. */
  activatesAtOnce: boolean;
  /** How many times the member is asked after a login to set a PIN, and to make the phone a trusted device. */
  offers: number;
}

/** The bank's rules for the phones of each member. */
export class DevicePolicies {
  private readonly byMember = new Map<Member, DevicePolicy>();

  constructor({ members }: Bank) {
    this.of(members.get('emma')).offers = 3;
    this.of(members.get('felix')).activationMode = 'required';
  }

  /** Callers can change the returned policy in place. */
  of(member: Member): DevicePolicy {
    const policy = this.byMember.get(member) ?? {
      activationMode: 'optional',
      activatesAtOnce: false,
      offers: 0,
    };
    this.byMember.set(member, policy);
    return policy;
  }
}
