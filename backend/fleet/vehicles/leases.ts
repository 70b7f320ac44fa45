/** Whoever rents a vehicle does so under a contract. */
export { leaseOf, type Lease } from '../contracts/leases.ts'
