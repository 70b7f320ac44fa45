/**
 * Types the part of des.js in use: a mode is bound to an algorithm, and its ciphers give out bytes
 * from update and final alike.
 */
declare module 'des.js' {
  interface Cipher {
    update(bytes: ArrayLike<number>): number[]
    final(): number[]
  }
  const des: {
    CBC: {
      instantiate(algorithm: unknown): {
        create(options: { type: 'encrypt' | 'decrypt'; key: ArrayLike<number>; iv: ArrayLike<number> }): Cipher
      }
    }
    DES: unknown
  }
  export default des
}
