/** What is arranged for one radon appointment. */
export interface RadonEquipmentSchedule {
  id: number;
  /** Integer id of its calendar event. */
  calendarEventId: number;
  date?: string;
  /** 1 to 4, see `POINT_OF_CONTACT_VALUES`. */
  contactType?: number;
  contactOtherName?: string;
  contactOtherEmail?: string;
  contactOtherMobilePhone?: string;
  radonEquipmentId?: number;
}
