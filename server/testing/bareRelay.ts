/** What the rooms' speed is held against: sockets that pass every message on to the others of the same code. */
import { type WebSocket, WebSocketServer } from 'ws';
import { fieldsOf, finite } from '../../src/core/json';
import { reportToParent } from './child';

const rooms = new Map<string, Set<WebSocket>>();
const relay: WebSocketServer = new WebSocketServer({ host: '127.0.0.1', port: 0 });
relay.on('listening', () => reportToParent(finite(fieldsOf(relay.address()).port)));
relay.on('connection', (socket, { url = '' }) => {
  const code = new URLSearchParams(url.split('?')[1]).get('code') ?? '';
  const room = rooms.get(code) ?? new Set();
  rooms.set(code, room.add(socket));
  socket.on('message', (data, binary) => {
    for (const other of room) if (other !== socket) other.send(data, { binary });
  });
  socket.on('close', () => room.delete(socket));
});
