/** In a test's process: tells the port, answers each message with what it has used, and never outlives the test. */
export function reportToParent(port: number): void {
  process.on('disconnect', () => process.exit(1));
  process.on('message', () => {
    const { user, system } = process.cpuUsage();
    process.send?.({ cpuMicros: user + system, bytes: process.memoryUsage.rss() });
  });
  process.send?.({ port });
}
