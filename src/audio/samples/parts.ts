import { attempt } from '../../core/guard';
import { chain, gain, release, type Seconds } from '../nodes';
import { LOOK_AHEAD } from '../outputChain';
import { type Compression, compressor, type FilterRow, filtersOf, telafi } from './filters';

/** Nodes that are taken down stay connected so long, for their fades to end, ms. */
const sokGecikme = 300;

/** Makes the nodes of a graph or a voice and remembers them, so that they can all be let go. */
export class Parts {
  private readonly dugum: AudioNode[] = [];
  /** How long its compressors, all in one row, hold the sound back. */
  lag: Seconds = 0;

  constructor(readonly ac: BaseAudioContext) {}

  add<Node extends AudioNode>(node: Node): Node {
    this.dugum.push(node);
    return node;
  }

  gain(value: number): GainNode {
    return this.add(gain(this.ac, value));
  }

  /** Connects the nodes in a row, and gives the last. */
  line(first: AudioNode, ...others: AudioNode[]): AudioNode {
    chain(first, ...others, null);
    return others.at(-1) ?? first;
  }

  /** Sends a signal through filters, and gives their end. */
  filtered(source: AudioNode, ...rows: FilterRow[]): AudioNode {
    return this.line(source, ...filtersOf(this.ac, rows).map((node) => this.add(node)));
  }

  /** Sends a signal through a gain, compressors and another gain. Where the platform has none, only through the gains. */
  compressed(source: AudioNode, pre: number, stages: readonly Compression[], post: number, makeUp = 1): AudioNode {
    const nodes = attempt(() => stages.map((stage) => this.add(compressor(this.ac, stage))), []);
    this.lag += nodes.length * LOOK_AHEAD;
    const after = nodes.length ? stages.reduce((level, stage) => level * telafi(stage), post * makeUp) : post;
    const end = this.gain(after);
    // Compressors give two channels. Any filter behind them would start anew at the change, with a click.
    end.channelCount = 1;
    end.channelCountMode = 'explicit';
    return this.line(source, this.gain(pre), ...nodes, end);
  }

  releaseSoon(): void {
    setTimeout(() => release(...this.dugum.splice(0)), sokGecikme);
  }
}
