/** A failure whose message is written for the user. */
export class Failure extends Error {}
