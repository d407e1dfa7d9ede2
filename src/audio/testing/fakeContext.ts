// An audio context that makes no sound and remembers what it is told: for tests, and for the fitter of profiles.

export class FakeParam {
  value = 0;
  automationRate = 'a-rate';
  /** Where it was last sent, and how many changes were scheduled. */
  private aim: number | null = null;
  writes = 0;

  /**
   * A scheduled value wins over `value`, which scheduling leaves as it was: after `value = 1` and
   * a ramp to 0.2 this gives 0.2, while `value` still reads 1.
   */
  get target(): number {
    return this.aim ?? this.value;
  }

  private schedule(value: number, time: number): void {
    // One sum tests both numbers, since NaN or infinity in either spoils it. A real parameter
    // answers such numbers with a TypeError too.
    if (!Number.isFinite(value + time)) throw new TypeError('The value or its time is no finite number.');
    this.aim = value;
    this.writes++;
  }
  setTargetAtTime = this.schedule;
  setValueAtTime = this.schedule;
  linearRampToValueAtTime = this.schedule;
  exponentialRampToValueAtTime(value: number, time: number): void {
    if (value === 0) throw new RangeError('An exponential ramp cannot reach zero.');
    this.schedule(value, time);
  }
  /**
   * The last target and the count of writes stay as they are.
   */
  cancelScheduledValues(): void {}
}

export class FakeNode extends EventTarget {
  readonly outputs = new Set<FakeNode | FakeParam>();

  constructor(
    readonly context: FakeContext,
    readonly kind: string,
  ) {
    super();
  }

  connect(to: FakeNode | FakeParam): void {
    // `outputs` is a set, so linking the same pair twice leaves one link, as in Web Audio.
    this.outputs.add(to);
  }

  disconnect(from?: FakeNode): void {
    // Without an argument all links go. Undoing a link that does not exist is an error, as with
    // real nodes.
    if (!from) this.outputs.clear();
    else if (!this.outputs.delete(from)) throw new Error('The nodes are not connected.');
  }

  /** Whether its signal gets to that node. */
  reaches(goal: object, passed = new Set<FakeNode>()): boolean {
    if (this === goal) return true;
    // `passed` is shared by all branches of the search, so a loop such as a delay's feedback ends
    // here.
    if (passed.has(this)) return false;
    passed.add(this);
    // Links into a parameter are not followed: a modulator does not reach the device by way of the
    // gain that it swings.
    return [...this.outputs].some((next) => next instanceof FakeNode && next.reaches(goal, passed));
  }
}

export class FakeSource extends FakeNode {
  startAt: number | null = null;
  stopAt = Number.POSITIVE_INFINITY;
  offset = 0;

  start(time = 0, offset = 0): void {
    this.startAt = time;
    this.offset = offset;
  }
  stop(time = 0): void {
    this.stopAt = time;
  }
  get playing(): boolean {
    // A source counts from the call of `start`, even if its start time is still to come, until the
    // clock gets to `stopAt`. With no `stop` it plays on, since the end of a buffer is not
    // modelled.
    return this.startAt !== null && this.context.currentTime < this.stopAt;
  }
}

export class FakeContext extends EventTarget {
  /** Every context made, for tests of how they are opened and closed. */
  static readonly opened: FakeContext[] = [];

  /**
   * The clock stands still until a test or the rig adds to it.
   */
  currentTime = 0;
  state = 'running';
  baseLatency = 0.02;
  readonly sampleRate: number;
  readonly nodes: FakeNode[] = [];
  readonly device = new FakeNode(this, 'device');
  readonly destination = this.device;

  constructor(options: AudioContextOptions = {}) {
    super();
    this.sampleRate = options.sampleRate ?? 48000;
    FakeContext.opened.push(this);
  }

  private make(Kind: typeof FakeNode, kind: string, params = '', members: object = {}): FakeNode {
    const node = Object.assign(new Kind(this, kind), members);
    // An empty `params` splits into one empty name, which is passed over. Each parameter starts at
    // 0, unlike real ones: a fresh gain holds 0 here and not 1.
    for (const name of params.split(' ')) if (name) Reflect.set(node, name, new FakeParam());
    this.nodes.push(node);
    return node;
  }

  createGain = () => this.make(FakeNode, 'gain', 'gain');
  createBiquadFilter = () => this.make(FakeNode, 'filter', 'frequency Q gain detune');
  createStereoPanner = () => this.make(FakeNode, 'panner', 'pan');
  createDynamicsCompressor = () => this.make(FakeNode, 'compressor', 'threshold knee ratio attack release');
  createDelay = () => this.make(FakeNode, 'delay', 'delayTime');
  createConvolver = () => this.make(FakeNode, 'convolver');
  createWaveShaper = () => this.make(FakeNode, 'shaper');
  createChannelSplitter = () => this.make(FakeNode, 'splitter');
  createAnalyser = () => this.make(FakeNode, 'analyser', '', { getFloatTimeDomainData() {} });
  createOscillator = () => this.make(FakeSource, 'oscillator', 'frequency detune', { setPeriodicWave() {} });
  createBufferSource = () => this.make(FakeSource, 'player', 'playbackRate', { buffer: null });
  createConstantSource = () => this.make(FakeSource, 'constant', 'offset');
  createPeriodicWave = () => ({});

  createBuffer(_channels: number, length: number, rate: number) {
    const samples = new Float32Array(length);
    // Whatever channel is asked for, the same array comes back, so samples written to it can be
    // read again later.
    return { length, sampleRate: rate, numberOfChannels: 1, duration: length / rate, getChannelData: () => samples };
  }

  /** Every recording lasts a second. */
  async decodeAudioData() {
    return this.createBuffer(1, this.sampleRate, this.sampleRate);
  }

  /**
   * Neither call changes `state`; a test that needs a suspended context has to set it itself.
   */
  async suspend(): Promise<void> {}
  async resume(): Promise<void> {}
  async close(): Promise<void> {
    this.state = 'closed';
  }

  /** The sources that have started and not stopped. */
  playing(kind?: string): FakeSource[] {
    return this.nodes
      .filter((node) => node instanceof FakeSource)
      .filter((node) => node.playing && (!kind || node.kind === kind));
  }
}

/** From now on `new AudioContext()` gives a fake one. */
export function useFakeContext(Context: typeof FakeContext = FakeContext): void {
  // This has to come before the game opens its context, and the former constructor is not put
  // back.
  Reflect.set(globalThis, 'AudioContext', Context);
}

/** The fake behind something that the game holds as real. */
export function fake<Kind>(thing: unknown, Class: abstract new (...args: never[]) => Kind): Kind {
  if (thing instanceof Class) return thing;
  throw new Error(`This is no ${Class.name}.`);
}

/** Where a parameter of a fake node was last sent. */
export const targetOf = (param: AudioParam): number => fake(param, FakeParam).target;
