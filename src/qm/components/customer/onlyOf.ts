interface Row {
  driverId?: number
  leaseDriverId?: number
  fullName?: string
  driverName?: string
}

/**
 * The rows of one customer. Lists are asked for by name, and 陈国栋 also finds what is 陈国栋（个体）'s: a row tells whose it is
 * by an id, or by the name alone.
 */
export const onlyOf = <R extends Row>(id: string | undefined, name: string | undefined, rows: readonly R[]): R[] =>
  rows.filter(row => {
    if (!id) return true
    const its = row.leaseDriverId ?? row.driverId
    return its ? Number(its) === Number(id) : !name || (row.fullName ?? row.driverName) === name
  })
