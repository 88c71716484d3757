/** Every kind of record that the services keep. The names are those of the office service's singular paths. */
import type { Entity, Field, FieldType, Relation } from './entityTypes.ts';

const all = (type: FieldType, names: string): Record<string, Field> =>
  Object.fromEntries(names.split(' ').map((name) => [name, { type }]));

const zeros = (names: string): Record<string, Field> =>
  Object.fromEntries(names.split(' ').map((name) => [name, { type: 'int', default: 0 }]));

/** The same fields, answered only when a request names them. */
const named = (fields: Record<string, Field>): Record<string, Field> =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, named: true }]));

const hidden = (fields: Record<string, Field>): Record<string, Field> =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, { ...field, hidden: true }]));

/** A field of the partner whose key equals a field of this record. */
const partner =
  (to: string, [own, key]: [string, string], field: string) =>
  (row: string) =>
    `(SELECT p."${field}" FROM "${to}" p WHERE p.company = ${row}.company AND p."${key}" = ${row}."${own}" AND p.deleted = 0)`;

interface Draft extends Partial<Omit<Entity, 'fields' | 'relations'>> {
  fields: Record<string, Field>;
  relations?: Record<string, Relation>;
}

const entity = ({ id = 'id', int = 'intId', relations = {}, indexes = [], ...rest }: Draft): Entity => ({
  id,
  int,
  relations,
  indexes,
  ...rest,
});

const identity = (int = 'intId'): Record<string, Field> => ({ ...all('uuid', 'id'), ...all('int', int) });
/** Records whose one identity is an integer. */
const numbered = { id: 'id', int: 'id' };

const office: Relation = { to: 'office', on: ['office', 'id'], open: true };
const officeByNumber: Relation = { to: 'office', on: ['officeId', 'intId'], open: true };
const order: Relation = { to: 'order', on: ['orderId', 'orderId'] };
const user = (field: string): Relation => ({ to: 'user', on: [field, 'intId'] });
const person = (to: string, field: string): Relation => ({ to, on: [field, 'id'] });
const listOf = (to: string, ...spellings: string[]): Relation => ({
  to,
  on: ['orderId', 'orderId'],
  many: true,
  spellings,
});
const ofOrder = { ...numbered, indexes: ['orderId'] };

const address = all('text', 'addressLine1 addressLine2 city zip county');
const position = all('num', 'latitude longitude');

const personFields: Record<string, Field> = {
  ...identity(),
  ...all('text', 'first last display email addressLine1 addressLine2 city'),
  stateId: { type: 'int', default: 0 },
  state_id: { type: 'int', sql: (row) => `${row}."stateId"` },
  ...all('text', 'zip workPhone homePhone mobilePhone mobilePhone2 mobilePhone3 homeFax workFax'),
  sendSMS: { type: 'flag' },
  ...zeros('birthdayDay birthdayMonth'),
  ...all('text', 'notes'),
  isActive: { type: 'flag', default: true },
  createdAt: { type: 'dt' },
  office: { type: 'uuid' },
};
const personRelations: Record<string, Relation> = {
  office,
  state: { to: 'state', on: ['stateId', 'intId'] },
};

const optionFields = {
  ...identity(),
  ...all('text', 'name description publicName fee'),
  ...all('int', 'minutes'),
};

const label = { id: 'intId', fields: { ...all('int', 'intId'), ...all('text', 'name color') } };

const inspectors = Array.from({ length: 10 }, (_, index) => `inspector${index + 1}`);

const radonEvent = (types: string) => (row: string) =>
  `EXISTS (SELECT 1 FROM event p WHERE p.company = ${row}.company AND p."radonOrderId" = ${row}."orderId" AND p.deleted = 0 AND p."radonAppointmentTypeId" IN (${types}))`;

const photo = (row: string) =>
  `CASE WHEN ${row}.photo = '' THEN base() || '/pages/no-propertyfound.png' ELSE base() || '/office/' || ${row}.company || '/propertyphoto/file/' || ${row}."orderId" END`;

const people: Record<string, Entity> = {
  office: entity({
    fields: {
      ...identity(),
      ...all('text', 'name slug'),
      ...address,
      ...position,
      ...all('text', 'phoneNumber faxNumber managerName managerEmail'),
      ...all('int', 'state'),
    },
    relations: { state: { to: 'state', on: ['state', 'intId'] } },
  }),
  user: entity({
    fields: {
      ...identity(),
      ...all('text', 'display first last initials email'),
      ...address,
      ...position,
      ...all('text', 'phoneNumber mobileNumber faxNumber'),
      ...all(
        'flag',
        'isInspector denyFeeVisibility isOwner isManager isCallCenter isOfficeStaff isMarketingStaff',
      ),
      ...all('flag', 'isThirdParty radon'),
      ...all('text', 'calendarBackgroundColor calendarForegroundColor'),
      ...zeros('birthdayMonth birthdayDay'),
      privileges: { type: 'json', default: {} },
      office: { type: 'uuid' },
      passwordHash: { type: 'text', hidden: true },
      isActive: { type: 'flag', default: true, hidden: true },
      /** Can be looked up by e-mail address and log in. */
      canSignIn: { type: 'flag', default: true, hidden: true },
    },
    relations: { office: { to: 'office', on: ['office', 'id'] } },
    listed: 't0."isActive" = 1',
    indexes: ['email'],
  }),
  client: entity({
    fields: { ...personFields, ...all('text', 'url') },
    relations: personRelations,
    indexes: ['first'],
  }),
  agent: entity({
    fields: {
      ...personFields,
      ...all('text', 'websiteUrl'),
      ...zeros('agencyId'),
      ...all('text', 'alertText dashboardUrl photo_key photo_bin photo_file'),
      getOrders: {
        type: 'json',
        named: true,
        sql: (row) =>
          `(SELECT json_group_array(json_object('id', p.id) ORDER BY p.date DESC, p."orderId" DESC) FROM "order" p WHERE p.company = ${row}.company AND p.deleted = 0 AND (p."buyersAgent" = ${row}.id OR p."sellersAgent" = ${row}.id))`,
      },
      photoUrl: {
        type: 'text',
        named: true,
        sql: (row) =>
          `CASE WHEN ${row}.photo_key = '' THEN '' ELSE base() || '/photos/api/v3/jpeg?key=' || ${row}.photo_key || '&bin=' || ${row}.photo_bin || '&file=' || ${row}.photo_file END`,
      },
    },
    relations: { ...personRelations, agency: { to: 'agency', on: ['agencyId', 'intId'] } },
    indexes: ['first'],
  }),
  agency: entity({
    fields: {
      ...identity(),
      ...all('text', 'name display addressLine1 addressLine2 city'),
      ...zeros('stateId'),
      ...all('text', 'zip'),
    },
    relations: { state: { to: 'state', on: ['stateId', 'intId'] } },
  }),
  'agent-category': entity(label),
  'client-category': entity(label),
  'agent-category-lookup': entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('uuid', 'agentId'), ...all('int', 'agentCategoryId') },
    relations: {
      agent: person('agent', 'agentId'),
      agentCategory: { to: 'agent-category', on: ['agentCategoryId', 'intId'] },
    },
    indexes: ['agentId'],
  }),
  'client-category-lookup': entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('uuid', 'clientId'), ...all('int', 'clientCategoryId') },
    relations: {
      client: person('client', 'clientId'),
      clientCategory: { to: 'client-category', on: ['clientCategoryId', 'intId'] },
    },
    indexes: ['clientId'],
  }),
};

const options: Record<string, Entity> = {
  setting: entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('flag', 'boolean'), ...all('text', 'key value') },
  }),
  officeSetting: entity({
    ...numbered,
    fields: { ...all('int', 'id officeId'), ...all('flag', 'boolean'), ...all('text', 'key value') },
    relations: { office: officeByNumber },
  }),
  state: entity({ fields: { ...identity(), ...all('text', 'abbreviation name') } }),
  'order-type': entity({ fields: { ...optionFields, ...all('uuid', 'office') }, relations: { office } }),
  'foundation-type': entity({ fields: { ...optionFields, ...all('uuid', 'office') }, relations: { office } }),
  service: entity({
    int: 'sid',
    fields: {
      ...identity('sid'),
      ...all('text', 'name'),
      ...zeros('sequence'),
      ...all('flag', 'isLabel'),
      ...all('uuid', 'office'),
    },
    relations: { office },
  }),
  package: entity({
    int: 'pid',
    fields: { ...identity('pid'), ...all('text', 'name description'), ...all('uuid', 'office') },
    relations: {
      office,
      'package-services': {
        to: 'package-service',
        on: ['pid', 'packageId'],
        many: true,
        spellings: ['PackageService', 'PackageServices', 'package-service'],
      },
    },
  }),
  'package-service': entity({
    ...numbered,
    fields: {
      ...all('int', 'id packageId serviceId'),
      name: { type: 'text', hidden: true, sql: partner('package', ['packageId', 'pid'], 'name') },
      office: { type: 'uuid', hidden: true, sql: partner('package', ['packageId', 'pid'], 'office') },
    },
    relations: {
      office,
      package: { to: 'package', on: ['packageId', 'pid'] },
      service: { to: 'service', on: ['serviceId', 'sid'] },
    },
    indexes: ['packageId'],
  }),
  fee: entity({
    int: 'feeId',
    fields: {
      ...identity('feeId'),
      ...all('int', 'officeId'),
      ...all('text', 'name'),
      ...all('num', 'defaultFee'),
      ...zeros('sequence'),
      ...all('flag', 'negativeValue'),
    },
    relations: { office: officeByNumber },
  }),
  /** What a package asks for one fee. */
  'package-price': entity({
    ...numbered,
    fields: { ...all('int', 'id packageId feeId'), ...all('num', 'price') },
    indexes: ['packageId'],
    internal: true,
  }),
  /** What a service adds to one fee. */
  'service-price': entity({
    ...numbered,
    fields: { ...all('int', 'id serviceId feeId'), ...all('num', 'price') },
    indexes: ['serviceId'],
    internal: true,
  }),
  /** `rate` is a percentage. */
  'tax-line': entity({
    ...numbered,
    fields: {
      ...all('int', 'id'),
      ...all('text', 'name'),
      ...all('num', 'rate'),
      ...zeros('stateId'),
      ...all('flag', 'applyToAllStates'),
    },
    internal: true,
  }),
  coupon: entity({
    fields: {
      ...identity(),
      ...all('int', 'officeId'),
      ...all('text', 'name promoCodeName servicesName amount'),
      ...all('flag', 'percentage'),
      ...all('dt', 'createdAt expiresOn lastModifiedUTC'),
      ...all('flag', 'applied'),
    },
    relations: { office: officeByNumber },
  }),
  'title-company': entity({
    int: 'tcId',
    fields: {
      ...identity('tcId'),
      ...all('int', 'officeId'),
      ...all('text', 'name contact email phoneNumber faxNumber addressLine1 addressLine2 city'),
      ...zeros('stateId'),
      ...all('text', 'postalCode'),
    },
    relations: { office: officeByNumber, state: { to: 'state', on: ['stateId', 'intId'] } },
  }),
  RadonAppointmentType: entity({
    id: 'typeId',
    int: 'typeId',
    fields: { ...all('int', 'typeId'), ...all('text', 'name') },
  }),
  'radon-equipment': entity({ ...numbered, fields: { ...all('int', 'id'), ...all('text', 'name') } }),
  'email-template': entity({
    fields: { ...identity(), ...all('text', 'name subject text'), ...all('uuid', 'office') },
    relations: { office },
  }),
  /** `key` may be blank. */
  'sample-report': entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('text', 'key label'), ...all('address', 'thumb') },
    internal: true,
  }),
};

const orders: Record<string, Entity> = {
  order: entity({
    int: 'orderId',
    fields: {
      ...identity('orderId'),
      ...all('int', 'createdById'),
      ...all('uuid', 'client buyersAgent sellersAgent office'),
      ...all('int', 'orderTypeId'),
      orderType: { type: 'uuid', sql: partner('order-type', ['orderTypeId', 'intId'], 'id') },
      ...all('int', 'foundationTypeId'),
      ...all('int', inspectors.join(' ')),
      ...all('dt', 'date'),
      duration: { type: 'int', default: 180 },
      squareFeet: { type: 'text', default: '0' },
      ...all('text', 'yearBuilt'),
      ...zeros('salesPrice'),
      ...address,
      ...all('int', 'state'),
      ...position,
      ...all('num', 'feeTotal couponTotal taxTotal'),
      ...named(all('num', 'taxesTotal grandTotal orderFeeTotalNoTaxWithDiscounts')),
      ...named(all('flag', 'hasTax')),
      ...named(all('num', 'feeTaxRate')),
      orderTaxes: { type: 'json', default: [], named: true },
      orderTaxesDetails: { type: 'json', default: [], named: true },
      ...all('dt', 'createdDate scheduledDate paidDate signedDate cancelledDate confirmedDate completedDate'),
      ...all('dt', 'finalizedDate'),
      ...all(
        'flag',
        'paymentReceived pacFlag hasSignature isInProgress isCancelled isOnHold isReleased isReviewed',
      ),
      ...all('flag', 'sendEmailEvents sendSmsEvents reorder'),
      ...all('text', 'cancelledReason referredReason source'),
      ...all('dt', 'closingDate kelvyApiDate'),
      ...all('int', 'completedByUser canceledBy'),
      ...named(all('text', 'reportNumber')),
      /** Path of the stored picture, see `Store.writeFile`. */
      ...hidden(all('text', 'photo')),
      inspector1Id: { type: 'int', named: true, sql: (row) => `${row}.inspector1` },
      orderTypeName: {
        type: 'text',
        named: true,
        sql: partner('order-type', ['orderTypeId', 'intId'], 'name'),
      },
      hasPayments: {
        type: 'flag',
        named: true,
        sql: (row) =>
          `EXISTS (SELECT 1 FROM "order-payment" p WHERE p.company = ${row}.company AND p."orderId" = ${row}."orderId" AND p.deleted = 0)`,
      },
      pacFeeAmount: {
        type: 'num',
        named: true,
        sql: (row) =>
          `(SELECT COALESCE(SUM(p.value), 0) FROM "order-fee" p JOIN fee f ON f.company = p.company AND f."feeId" = p."feeId" WHERE p.company = ${row}.company AND p."orderId" = ${row}."orderId" AND p.deleted = 0 AND f.name = 'Pay At Close Fee')`,
      },
      propertyPhoto250: { type: 'text', named: true, sql: photo },
      isPickup: { type: 'flag', named: true, sql: radonEvent('2, 4') },
      isDropoff: { type: 'flag', named: true, sql: radonEvent('1, 3') },
    },
    relations: {
      office: { to: 'office', on: ['office', 'id'] },
      state: { to: 'state', on: ['state', 'intId'] },
      client: person('client', 'client'),
      buyersAgent: person('agent', 'buyersAgent'),
      sellersAgent: person('agent', 'sellersAgent'),
      ...Object.fromEntries(inspectors.map((name) => [name, user(name)])),
      completedByUser: user('completedByUser'),
      orderType: { to: 'order-type', on: ['orderTypeId', 'intId'] },
      foundationType: { to: 'foundation-type', on: ['foundationTypeId', 'intId'] },
      notes: listOf('order-note', 'OrderNote', 'OrderNotes'),
      orderPackages: listOf('order-package', 'OrderPackage'),
      orderServices: listOf('order-service', 'OrderServicesLookup', 'OrderService'),
      orderFees: listOf('order-fee', 'OrderFee'),
      orderCoupons: listOf('order-coupon', 'OrderCoupon'),
      pac: listOf('pac'),
    },
    indexes: ['date', 'client', 'buyersAgent', 'sellersAgent', 'inspector1, date'],
  }),
  'order-note': entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id'),
      intId: { type: 'int', sql: (row) => `${row}.id` },
      ...all('int', 'orderId ownerId'),
      ...all('dt', 'date'),
      ...all('text', 'text'),
    },
    relations: { order, user: user('ownerId') },
  }),
  'order-package': entity({
    int: 'number',
    indexes: ['orderId'],
    fields: {
      /** A text; a missing one is the number. */
      ...all('text', 'id'),
      ...hidden(all('int', 'number')),
      ...all('int', 'packageId orderId'),
      packageuuid: { type: 'uuid', sql: partner('package', ['packageId', 'pid'], 'id') },
      orderuuid: { type: 'uuid', sql: partner('order', ['orderId', 'orderId'], 'id') },
      ...all('int', 'createdById'),
      ...all('dt', 'createdDate'),
    },
    relations: { order, package: { to: 'package', on: ['packageId', 'pid'] } },
  }),
  'order-service': entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id orderId serviceId'),
      orderuuid: { type: 'uuid', sql: partner('order', ['orderId', 'orderId'], 'id') },
      serviceuuid: { type: 'uuid', sql: partner('service', ['serviceId', 'sid'], 'id') },
    },
    relations: { order, service: { to: 'service', on: ['serviceId', 'sid'] } },
  }),
  'order-fee': entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id orderId feeId'),
      ...all('num', 'value'),
      originalValue: { type: 'num', named: true, sql: (row) => `${row}.value` },
    },
    relations: { order, fees: { to: 'fee', on: ['feeId', 'feeId'], spellings: ['fee'] } },
  }),
  'order-coupon': entity({
    fields: {
      ...identity(),
      ...all('int', 'orderId couponId feeId'),
      ...all('num', 'value originalPercentage'),
    },
    relations: { order, coupon: { to: 'coupon', on: ['couponId', 'intId'], many: true } },
    indexes: ['orderId'],
  }),
  'order-payment': entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id orderId'),
      ...all('num', 'amountDue'),
      ...all('flag', 'creditBack'),
      ...all('text', 'creditCard check cash moneyOrder electronic pac'),
      ...all('dt', 'paymentDate'),
      ...all('text', 'notes'),
    },
    relations: { order },
  }),
  'order-file': entity({
    fields: {
      ...identity(),
      ...all('int', 'orderId'),
      ...all('text', 'title'),
      ...all('dt', 'date'),
      ...all('address', 'url'),
      ...named(all('text', 'filename')),
      ...named(all('address', 'reportUrl downloadUrl deleteUrl publicAccessLink')),
    },
    relations: { order },
    indexes: ['orderId'],
  }),
  /** The value of one control, "Alarm" or "Gate Code", on an order. */
  'control-value': entity({
    ...ofOrder,
    fields: { ...all('int', 'id orderId'), ...all('text', 'control value') },
    internal: true,
  }),
  /** Pay at close. */
  pac: entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id orderId titleCompanyId'),
      ...all('dt', 'createdDate'),
      ...named(all('flag', 'isSigned')),
      ...named(all('text', 'statusText')),
    },
    relations: { order, titleCompany: { to: 'title-company', on: ['titleCompanyId', 'tcId'] } },
  }),
  /** The queue of an order's e-mails. `recipients` is a list of {name, email, uuid}. */
  'email-event': entity({
    ...ofOrder,
    fields: {
      ...all('int', 'id orderId'),
      ...all('text', 'name'),
      active: { type: 'flag', default: true },
      ...all('flag', 'onHold sent'),
      sentUUID: { type: 'json', default: [] },
      ...all('dt', 'sendDateTime'),
      ...all('flag', 'read bounce'),
      recipients: { type: 'json', default: [] },
    },
    internal: true,
  }),
  'order-meta': entity({
    ...ofOrder,
    fields: { ...all('int', 'id orderId'), ...all('text', 'key value') },
    internal: true,
  }),
};

const calendar: Record<string, Entity> = {
  event: entity({
    fields: {
      ...identity(),
      ...all('int', 'ownerId'),
      ...zeros('orderId'),
      ...all('int', 'radonOrderId radonAppointmentTypeId'),
      radonAppointmentTypeName: {
        type: 'text',
        named: true,
        sql: partner('RadonAppointmentType', ['radonAppointmentTypeId', 'typeId'], 'name'),
      },
      ...all('int', 'radonEquipmentId'),
      ...all('dt', 'startDate endDate'),
      ...all('text', 'title description location'),
      ...all('flag', 'allDay'),
      ...zeros('isRecurring recurringId'),
      ...all('day', 'recurringDate'),
      ...all('dt', 'createdDate'),
      /** The office of its order, else that of its owner. */
      office: {
        type: 'uuid',
        hidden: true,
        sql: (row) =>
          `COALESCE((SELECT p.office FROM "order" p WHERE p.company = ${row}.company AND p."orderId" = COALESCE(${row}."radonOrderId", ${row}."orderId") AND p.deleted = 0), ${partner('user', ['ownerId', 'intId'], 'office')(row)})`,
      },
    },
    relations: {
      order,
      radonOrder: { to: 'order', on: ['radonOrderId', 'orderId'] },
      user: user('ownerId'),
      office: { to: 'office', on: ['office', 'id'] },
    },
    indexes: ['startDate', 'orderId', 'radonOrderId', 'ownerId, startDate', 'recurringId'],
  }),
  radon: entity({
    ...numbered,
    fields: {
      ...all('int', 'id calendarEventId orderId'),
      ...all('dt', 'date'),
      ...all('int', 'contactType'),
      ...all('text', 'contactOtherName contactOtherMobilePhone contactOtherEmail'),
      ...all('int', 'radonEquipmentId'),
    },
    relations: { order },
    indexes: ['calendarEventId', 'orderId'],
  }),
  timeclock: entity({
    ...numbered,
    fields: {
      ...all('int', 'id userId orderId'),
      ...all('dt', 'checkInDate lunchStartDate lunchStopDate checkOutDate'),
    },
    relations: { order, user: user('userId') },
    indexes: ['userId'],
  }),
};

const house: Record<string, Entity> = {
  /** One record in each company. */
  company: entity({ ...numbered, fields: { ...all('int', 'id'), ...all('text', 'name') }, internal: true }),
  /** Log-ins: `id` is the hash of the token. */
  token: entity({
    ...numbered,
    fields: {
      ...all('int', 'id'),
      ...all('text', 'hash kind'),
      ...all('int', 'userId'),
      ...all('dt', 'expires'),
    },
    indexes: ['hash'],
    internal: true,
  }),
};

/** Records of the report-writer service. Their times are UTC. */
const reportWriter: Record<string, Entity> = {
  /** `unchanged` is the answer to a pull that finds nothing new; `receipts` has the times of the changes. */
  report: entity({
    ...numbered,
    fields: {
      ...all('int', 'id'),
      ...all('text', 'guid receivedAt'),
      ...all('json', 'unchanged receipts document'),
    },
    indexes: ['guid'],
    internal: true,
  }),
  'order-templates': entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('text', 'guid'), ...all('json', 'templates') },
    internal: true,
  }),
  /** A master template, comment, tag or summary rating, as `list` says. Only masters have a `secondKey`. */
  'library-entry': entity({
    ...numbered,
    fields: { ...all('int', 'id'), ...all('text', 'list key secondKey changedAt'), ...all('json', 'record') },
    indexes: ['list, key', 'list, id, changedAt'],
    internal: true,
  }),
  /** One record in each company. */
  'report-settings': entity({
    ...numbered,
    fields: {
      ...all('int', 'id limitLeft quotaLimit is_comment_helper_enable is_cl_narrative_company'),
      ...all('flag', 'show_cl_dropdown redSync'),
    },
    internal: true,
  }),
};

export const entities: Record<string, Entity> = {
  ...people,
  ...options,
  ...orders,
  ...calendar,
  ...house,
  ...reportWriter,
};
