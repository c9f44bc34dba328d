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

import dataclasses
import datetime
import hashlib
import json

from aiohttp import web

from state import State

TOKEN_INVALID = 4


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


MOST_IN_A_WHILE, A_WHILE = 12, datetime.timedelta(seconds=20)
recent = {}  # (player, what) -> when they did it last


def not_too_often(call: Call, what: str) -> None:
    """For what others hear of: nobody alone fills their screens."""
    now = call.state.now()
    times = [time for time in recent.get((call.player, what), []) if now - A_WHILE < time <= now]
    if len(times) >= MOST_IN_A_WHILE:
        raise Refused(msg="too much at once")
    recent[call.player, what] = [*times, now]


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
            raise Refused(TOKEN_INVALID, msg="logged in elsewhere, or not at all")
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
        except ValueError:
            body = None
        if not isinstance(body, dict):
            raise web.HTTPBadRequest(text="the body is no JSON object")
        # Nothing below waits, so calls never mix.
        state.db.execute("BEGIN IMMEDIATE")
        try:
            reply = make_answer(state, request.headers.get("token", ""), body, handler, needs_login)
            state.db.execute("COMMIT")
        except Refused as refused:
            state.db.execute("ROLLBACK")
            reply = refused.answer
        except (KeyError, TypeError, ValueError, AttributeError) as error:
            state.db.execute("ROLLBACK")
            raise web.HTTPBadRequest(text="a field is missing or wrong: %r" % error)
        except BaseException:
            state.db.execute("ROLLBACK")
            raise
        return web.json_response(reply)

    app.router.add_post(path, respond)
