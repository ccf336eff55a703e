import { md5 } from 'js-md5';

// Stands in for `node:crypto`, so that the local server can run inside the benchmark's page. It protects nothing: the
// server there has one throwaway player and no network.

const bytesOf = (bytes: Uint8Array) => ({
  readUInt32BE: () => new DataView(bytes.buffer).getUint32(0),
  toString: () => md5.hex(bytes),
});

export const createHash = () => ({
  update: (text: string) => ({
    digest: (encoding?: string) => (encoding ? md5.hex(text) : bytesOf(new Uint8Array(md5.array(text)))),
  }),
});

export const randomBytes = (count: number) => bytesOf(crypto.getRandomValues(new Uint8Array(count)));

function unavailable(): never {
  throw new Error('The benchmark page has no passwords and no verification codes.');
}

export { unavailable as randomInt, unavailable as scryptSync, unavailable as timingSafeEqual };
