/** The keys that licence plates are typed with: the province first, then a letter, then both kinds. */
export const PROVINCES = [...'京沪浙苏粤鲁晋冀豫川渝辽吉黑皖鄂津贵云桂琼青新藏蒙宁甘陕闽赣湘']
export const DIGITS = [...'1234567890']
export const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']
