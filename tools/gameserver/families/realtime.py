"""The socket: what the server tells players without being asked.

    realtime.tell(state, [player, ...], "chat_message_to_topic_result", {"success": 1, "data": message})

Other families call that within a call: it goes out once the call's transaction is kept. Who is not connected misses it, and
asks for the present state when coming back. is_online and last_online say who is connected. A socket belongs to the login
whose token opened it, and ends with it.
"""

import asyncio

import socketio
from aiohttp import web

from calls import find_session
from state import time_text

TABLES = "CREATE TABLE IF NOT EXISTS last_online (player INTEGER PRIMARY KEY, time TEXT NOT NULL);"


class Realtime:
    def __init__(self, state, sio):
        self.state = state
        self.sio = sio
        self.tokens = {}  # socket -> the token that opened it
        self.players = {}  # socket -> player, once it has said who it is
        self.listeners = []  # called with state, player and whether they are there now

    def sockets_of(self, player: int) -> list:
        return [sid for sid, owner in self.players.items() if owner == player]

    def is_current(self, sid: str) -> bool:
        session = find_session(self.state, self.tokens.get(sid, ""))
        return bool(session) and session["player"] == self.players.get(sid)

    async def send(self, sid: str, event: str, data) -> None:
        if self.is_current(sid):
            await self.sio.emit(event, data, to=sid)
        else:
            await self.sio.disconnect(sid)  # somebody has logged in elsewhere since

    def enter(self, sid: str, said: dict) -> bool:
        session = find_session(self.state, self.tokens.get(sid, ""))
        if not session or said.get("user_id") != session["player"]:
            return False
        was_online = bool(self.sockets_of(session["player"]))
        self.players[sid] = session["player"]
        if not was_online:
            self.announce(session["player"], True)
        return True

    def leave(self, sid: str) -> None:
        player = self.players.pop(sid, None)
        if player and not self.sockets_of(player):
            self.announce(player, False)

    def announce(self, player: int, is_here: bool) -> None:
        self.state.db.execute(
            "INSERT OR REPLACE INTO last_online VALUES (?, ?)", (player, time_text(self.state.now()))
        )
        for listener in self.listeners:
            listener(self.state, player, is_here)


def tell(state, players, event: str, data: dict) -> None:
    realtime = state.realtime
    for player in players:
        for sid in realtime.sockets_of(player):
            # Begins when the present call has ended, and so after what it changed is kept.
            task = asyncio.get_running_loop().create_task(realtime.send(sid, event, data))
            task.add_done_callback(lambda done: done.exception())


def is_online(state, player: int) -> bool:
    return bool(state.realtime.sockets_of(player))


def last_online(state, player: int) -> str:
    row = state.db.execute("SELECT time FROM last_online WHERE player = ?", (player,)).fetchone()
    return row["time"] if row else ""


def add(app: web.Application) -> None:
    sio = socketio.AsyncServer(async_mode="aiohttp", serializer="msgpack", ping_interval=10, ping_timeout=10)
    sio.attach(app)
    realtime = app["state"].realtime = Realtime(app["state"], sio)

    @sio.event
    async def connect(sid, environ):
        token = environ["aiohttp.request"].query.get("token", "")
        if not find_session(app["state"], token):
            raise socketio.exceptions.ConnectionRefusedError("logged in elsewhere, or not at all")
        realtime.tokens[sid] = token

    @sio.event
    async def disconnect(sid):
        realtime.leave(sid)
        realtime.tokens.pop(sid, None)

    @sio.event
    async def user_connect_socket(sid, said):
        is_known = isinstance(said, dict) and realtime.enter(sid, said)
        await sio.emit("user_connect_socket_result", {"success": int(is_known), "msg": ""}, to=sid)

    @sio.event
    async def user_disconnect_socket(sid, said):
        realtime.leave(sid)

    @sio.event
    async def chat_get_free_giftcode(sid, *_):
        """There are none to give away."""

    async def cut(state):
        for sid in list(realtime.tokens):
            await sio.disconnect(sid)

    # POST /control {"cut_sockets": true}: all connections break.
    app["state"].steering["cut_sockets"] = lambda state, wish: asyncio.get_running_loop().create_task(cut(state))
