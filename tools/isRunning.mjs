/**
 * Whether there is a process with this id.
 * @param {number} pid
 */
export function isRunning(pid) {
  try {
    // 0 would ask for the own ones.
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    // That of another user may not be asked, but is there.
    return error instanceof Error && 'code' in error && error.code === 'EPERM';
  }
}
