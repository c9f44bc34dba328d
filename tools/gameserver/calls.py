"""Requests of the game: a POST with a JSON object, from a player who has logged in.

    def rename(call):
        if not call.body["fullname"]:
            raise Refused(status="1")
        call.db.execute("UPDATE player SET fullname = ? WHERE id = ?", (call.body["fullname"], call.player))
        return {"fullname": call.body["fullname"]}     # the answer's "data"; nothing for an answer without

    def add(app):
        answer(app, "/player/rename", rename)

A call is one transaction: what it changed is kept whole, before the answer goes out, or not at all when it raises.
"""

import asyncio
import dataclasses
import datetime
import hashlib
import json
import sqlite3
import traceback

from aiohttp import web

from state import State

TOKEN_INVALID = 4
NO_LOGIN = "no_login"  # the status of an invalid token that no other login has ended: the accounts are older, or new
# What comes of a field that is missing, of another type, or larger than the database takes.
WRONG_FIELD = (
    LookupError, TypeError, ValueError, AttributeError, OverflowError, RecursionError,
    sqlite3.InterfaceError, sqlite3.ProgrammingError, sqlite3.IntegrityError,
)


class Refused(Exception):
    """An answer that says no, with what the game needs to tell why."""

    def __init__(self, error_code: int = 0, status: str = "", msg: str = "", data=None):
        super().__init__(msg or status or error_code)
        self.answer = {"success": 0, "error_code": error_code, "status": status, "msg": msg}
        if data is not None:
            self.answer["data"] = data


@dataclasses.dataclass
class Call:
    state: State
    body: dict
    player: int = 0  # the account's number; 0 for a call that needs no login
    device: str = ""  # on which the player logged in
    session: int = 0  # of that login

    @property
    def db(self):
        return self.state.db


recent = {}  # (player, what) -> when they did it last


def not_too_often(call: Call, what: str, most: int = 12, seconds: int = 20) -> None:
    """For what others hear of, so that nobody alone fills their screens; and for what might be guessed."""
    now = call.state.now()
    times = [time for time in recent.get((call.player, what), []) if 0 <= (now - time).total_seconds() < seconds]
    if len(times) >= most:
        raise Refused(status="too_often", msg="too much at once")
    recent[call.player, what] = [*times, now]


def text_of(said, longest: int) -> str:
    """For a text that is kept, or shown to others."""
    if not isinstance(said, str) or len(said) > longest:
        raise Refused(msg="that is no text, or too long a one")
    return said


def hash_of(token: str) -> str:
    """Tokens themselves are not kept: who reads the file cannot play as somebody else."""
    return hashlib.sha256(token.encode()).hexdigest()


def find_session(state: State, token: str):
    """The row {id, player, device} of whoever holds the token, or None. Sockets ask here too."""
    return state.db.execute("SELECT * FROM session WHERE token = ?", (hash_of(token),)).fetchone()


def make_answer(state: State, token: str, body: dict, handler, needs_login: bool) -> dict:
    call = Call(state, body)
    if needs_login:
        session = find_session(state, token)
        if not session:
            is_over = state.db.execute("SELECT 1 FROM ended_session WHERE token = ?", (hash_of(token),)).fetchone()
            raise Refused(TOKEN_INVALID, status="" if is_over else NO_LOGIN, msg="logged in elsewhere, or not at all")
        call.player, call.device, call.session = session["player"], session["device"], session["id"]
    data = handler(call)
    answer = {"success": 1, "error_code": 0}
    if data is not None:
        answer["data"] = data
    return answer


def answer(app: web.Application, path: str, handler, needs_login: bool = True) -> None:
    async def respond(request: web.Request) -> web.Response:
        state = request.app["state"]
        try:
            body = json.loads(await request.text())
        except WRONG_FIELD:
            body = None
        if not isinstance(body, dict):
            raise web.HTTPBadRequest(text="the body is no JSON object")
        try:
            with state.transaction():
                reply = make_answer(state, request.headers.get("token", ""), body, handler, needs_login)
        except Refused as refused:
            reply = refused.answer
        except WRONG_FIELD as error:
            raise web.HTTPBadRequest(text="a field is missing or wrong: %.200a" % error)
        return web.json_response(reply)

    app.router.add_post(path, respond)


def while_alive(app: web.Application, seconds: float, step) -> None:
    """Calls step(state) every so many seconds, each time as one transaction. One that fails is not the last."""

    async def live(state: State) -> None:
        while True:
            await asyncio.sleep(seconds)
            try:
                if state.is_alive:
                    with state.transaction():
                        step(state)
            except Exception:
                traceback.print_exc()

    async def begin(_: web.Application):
        task = asyncio.get_running_loop().create_task(live(app["state"]))
        yield
        task.cancel()

    app.cleanup_ctx.append(begin)
