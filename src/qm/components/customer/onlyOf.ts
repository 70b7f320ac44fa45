/**
 * The rows of one customer. Lists are asked for by name, and 陈国栋 also finds what is 陈国栋（个体）'s: where a row tells whose
 * it is, that counts.
 */
export const onlyOf = <Row extends { driverId?: number; leaseDriverId?: number }>(
  customer: string | undefined,
  rows: readonly Row[],
): Row[] =>
  rows.filter(row => {
    const id = row.leaseDriverId ?? row.driverId
    return !customer || !id || Number(id) === Number(customer)
  })
