import type { FastifyBaseLogger } from 'fastify';
import { Redis } from 'ioredis';
import { listOf } from '../../../src/core/json';
import type { Clock } from '../clock';
import { OperatorError, type Settings } from '../settings';
import { Listeners, type Live } from './live';

// Every script gets the server's time first and judges by it. Redis's own expiry only tidies up.
// A value is a hash of `value` and `until`.
const VALUE = `
  local key, now = KEYS[1], tonumber(ARGV[1])
  local held = redis.call('hmget', key, 'value', 'until')
  local value = held[2] and tonumber(held[2]) > now and held[1]
  local function set(text, ms)
    redis.call('hset', key, 'value', text, 'until', string.format('%d', now + ms))
    redis.call('pexpire', key, ms + 60000)
  end`;
// A list is a hash of values, its names in order, and its names by their ends.
const LIST = `
  local values, names, ends, now = KEYS[1], KEYS[2], KEYS[3], tonumber(ARGV[1])
  local function drop(name)
    redis.call('hdel', values, name)
    redis.call('zrem', names, name)
    redis.call('zrem', ends, name)
  end
  for _, name in ipairs(redis.call('zrangebyscore', ends, '-inf', ARGV[1])) do drop(name) end`;

const VALUE_SCRIPTS = {
  get: 'return value',
  set: 'set(ARGV[2], tonumber(ARGV[3]))',
  // A text comes behind a "=", to tell the empty one from none.
  swap: `
    if (value and '=' .. value or '') ~= ARGV[2] then return 0 end
    if ARGV[3] == '' then redis.call('del', key) else set(string.sub(ARGV[3], 2), tonumber(ARGV[4])) end
    return 1`,
  // More is left than there was when the host's clock has been set back.
  count: `
    if value and held[2] - now <= tonumber(ARGV[2]) then
      return { redis.call('hincrby', key, 'value', ARGV[3]), held[2] - now }
    end
    set(ARGV[3], tonumber(ARGV[2]))
    return { tonumber(ARGV[3]), tonumber(ARGV[2]) }`,
};
const LIST_SCRIPTS = {
  enter: `
    redis.call('hset', values, ARGV[2], ARGV[3])
    redis.call('zadd', names, 0, ARGV[2])
    redis.call('zadd', ends, string.format('%d', now + ARGV[4]), ARGV[2])
    local life = math.max(redis.call('pttl', ends), ARGV[4] + 60000)
    for _, key in ipairs(KEYS) do redis.call('pexpire', key, life) end`,
  leave: `
    for i = 2, #ARGV do if redis.call('hexists', values, ARGV[i]) == 0 then return 0 end end
    for i = 2, #ARGV do drop(ARGV[i]) end
    return 1`,
  entry: `return redis.call('hget', values, ARGV[2])`,
  entries: `return redis.call('hmget', values, unpack(ARGV, 2))`,
  size: `return redis.call('zcard', names)`,
  page: `
    local page = {}
    for i, name in ipairs(redis.call('zrangebylex', names, '(' .. ARGV[2], '+', 'limit', 0, ARGV[3])) do
      page[i] = { name, redis.call('hget', values, name) }
    end
    return page`,
};

type Argument = string | number;

const textOrNull = (answer: unknown): string | null => (typeof answer === 'string' ? answer : null);
const marked = (text: string | null): string => (text === null ? '' : `=${text}`);

async function connect(url: string, log: FastifyBaseLogger): Promise<Redis> {
  // While Redis is away, requests fail at once rather than pile up.
  const redis = new Redis(url, { lazyConnect: true, enableOfflineQueue: false, commandTimeout: 2000 });
  redis.on('error', (err) => log.warn({ err }, 'Redis cannot be reached'));
  await redis.connect().catch(() => {
    redis.disconnect();
    throw new OperatorError('Redis cannot be reached at REDIS_URL.');
  });
  return redis;
}

/** For several processes. */
export async function redisLive(settings: Settings, clock: Clock, log: FastifyBaseLogger): Promise<Live> {
  const { redisUrl, redisPrefix: prefix } = settings;
  const redis = await connect(redisUrl, log);
  const subscriber = await connect(redisUrl, log);
  const listeners = new Listeners();
  subscriber.on('message', (channel: string, text: string) => listeners.tell(channel, text));

  function script(name: string, numberOfKeys: number, lua: string): (...args: Argument[]) => Promise<unknown> {
    redis.defineCommand(name, { numberOfKeys, lua });
    return Reflect.get(redis, name).bind(redis);
  }
  function onValue(name: keyof typeof VALUE_SCRIPTS) {
    const run = script(`value_${name}`, 1, `${VALUE}\n${VALUE_SCRIPTS[name]}`);
    return (key: string, ...args: Argument[]) => run(prefix + key, clock.now(), ...args);
  }
  function onList(name: keyof typeof LIST_SCRIPTS) {
    const run = script(`list_${name}`, 3, `${LIST}\n${LIST_SCRIPTS[name]}`);
    return (list: string, ...args: Argument[]) =>
      run(...['values', 'names', 'ends'].map((part) => `${prefix}list:${list}:${part}`), clock.now(), ...args);
  }
  const [get, set, swap, count] = [onValue('get'), onValue('set'), onValue('swap'), onValue('count')];
  const [enter, leave, entry] = [onList('enter'), onList('leave'), onList('entry')];
  const [entries, size, page] = [onList('entries'), onList('size'), onList('page')];

  return {
    get: (key) => get(key).then(textOrNull),
    set: async (key, value, ms) => void (await set(key, value, Math.ceil(ms))),
    remove: async (key) => void (await redis.del(prefix + key)),
    swap: (key, expected, value, ms) => swap(key, marked(expected), marked(value), Math.ceil(ms)).then(Boolean),
    async count(key, ms, by = 1) {
      const [counted, msLeft] = listOf(await count(`count:${key}`, ms, by)).map(Number);
      return { count: counted, msLeft };
    },

    enter: async (list, name, value, ms) => void (await enter(list, name, value, Math.ceil(ms))),
    leave: (list, ...names) => leave(list, ...names).then(Boolean),
    entry: (list, name) => entry(list, name).then(textOrNull),
    entries: async (list, names) => (names.length ? listOf(await entries(list, ...names)).map(textOrNull) : []),
    size: (list) => size(list).then(Number),
    async page(list, after, most) {
      const pairs = listOf(await page(list, after, most)).map(listOf);
      return pairs.map(([name, value]) => [String(name), String(value)]);
    },

    publish: async (channel, text) => void (await redis.publish(prefix + channel, text)),
    async subscribe(name, listener) {
      const channel = prefix + name;
      const end = () => {
        if (listeners.remove(channel, listener)) subscriber.unsubscribe(channel).catch(() => {});
      };
      listeners.add(channel, listener);
      await subscriber.subscribe(channel).catch((error) => {
        end();
        throw error;
      });
      return end;
    },

    async close() {
      subscriber.disconnect();
      await redis.quit().catch(() => redis.disconnect());
    },
  };
}
