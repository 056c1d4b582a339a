import type { Entity } from '@/rest/model/common/Entity';
import type { ClientStatusEnum } from '@/rest/model/enums';
import type { DataForSendingOtp } from './DeviceActivation';
import type { PasswordInput } from './PasswordInput';

/** A device that a shop uses as a point of sale. */
export interface AccessClient extends Entity {
  readonly status?: ClientStatusEnum;
  readonly activationDate?: string;
  readonly canUnassign?: boolean;
  /** The credential with which the user confirms the unassignment. */
  readonly confirmationPasswordInput?: PasswordInput;
}

export interface AccessClientType extends Entity {
  readonly hasUnassigned?: boolean;
  readonly canActivateNew?: boolean;
  readonly canManage?: boolean;
}

/** The types of point of sale that this device can become, and how the server can send the activation code. */
export interface ClientActivationData {
  readonly types?: readonly AccessClientType[];
  readonly dataForSendingOtp?: DataForSendingOtp;
}
