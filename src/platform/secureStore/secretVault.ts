import { answerOf, keepFirst, openBrowserDatabase } from '../browserDatabase';

export type SecretVault = {
  read(name: string): Promise<string | null>;
  write(name: string, secret: string): Promise<void>;
  remove(name: string): Promise<void>;
};

type Sealed = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const KEYS = 'keys';
const SECRETS = 'secrets';

/** The key can be used by this origin's scripts, but never read out, not even by them. */
async function sealingKey(database: IDBDatabase): Promise<CryptoKey> {
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ]);
  return keepFirst(database, KEYS, { name: 'sealing', value: made });
}

/** Keeps secrets in the browser's database, sealed with a key that can't leave it. */
export async function openSecretVault(name: string): Promise<SecretVault> {
  const database = await openBrowserDatabase(name, [KEYS, SECRETS]);
  const key = await sealingKey(database);

  function ask<T>(mode: IDBTransactionMode, question: (secrets: IDBObjectStore) => IDBRequest<T>) {
    const transaction = database.transaction(SECRETS, mode);
    const answer = answerOf(question(transaction.objectStore(SECRETS)));
    transaction.commit(); // without this the next one stands in line until the answer has been read
    return answer;
  }

  // The name is sealed in, so that no secret can be passed off as another one.
  const cipher = (iv: Uint8Array<ArrayBuffer>, item: string) => ({
    name: 'AES-GCM',
    iv,
    additionalData: new TextEncoder().encode(item),
  });

  return {
    async read(item) {
      const sealed = await ask<Sealed | undefined>('readonly', (secrets) => secrets.get(item));
      if (!sealed) return null;
      const plain = await crypto.subtle.decrypt(cipher(sealed.iv, item), key, sealed.data);
      return new TextDecoder().decode(plain);
    },
    async write(item, secret) {
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const plain = new TextEncoder().encode(secret);
      const data = await crypto.subtle.encrypt(cipher(iv, item), key, plain);
      await ask('readwrite', (secrets) => secrets.put({ iv, data }, item));
    },
    async remove(item) {
      await ask('readwrite', (secrets) => secrets.delete(item));
    },
  };
}
