/**
 * Once a player has stayed away for some weeks, his browser may delete all that the page has stored, the key of his account
 * too. It spares the server's cookies. So one of them keeps that key, which no script can read, and this one tells the page
 * that there is a way back. Cookies ignore ports: two servers on one host have their own by the port in the name.
 */
export const keptKeyMark = ({ port }: { port: string }): string => `zq_kept${port}=1`;
