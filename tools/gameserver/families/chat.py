"""The chat of each team: texts, stickers, requests for lives and the help they get, and what happens to the members.

    chat.post(state, team, player, TEXT, msg="Hello!")

keeps a message and tells it to all members. Their games learn of everything over the socket, the sender's too; who was away
asks for what there is. Nobody reads or writes in another team, and what a message says of its sender is what the server knows.
"""

import datetime
import json
import re

from aiohttp import web

from calls import Refused, answer, not_too_often
from families import gift, people, realtime, team
from families.player import number_of
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS chat (
  id INTEGER PRIMARY KEY AUTOINCREMENT, team INTEGER NOT NULL, player INTEGER NOT NULL, kind INTEGER NOT NULL,
  contents TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS chat_team ON chat (team, id);
CREATE TABLE IF NOT EXISTS chat_asked (player INTEGER PRIMARY KEY, again TEXT NOT NULL);  -- when one may ask for lives again
"""

TEXT, ASK_HEART, STICKER, SENT_HEART, JOINED, LEFT, NEW_ROLE = -1, 0, 1, 3, 5, 6, 7
LONGEST_TEXT = 299  # UTF-16 units, as the game counts them
KEPT = 200  # messages of a team
MOST_HELPERS = 5
ASK_AGAIN, OPEN_FOR = datetime.timedelta(hours=1), datetime.timedelta(hours=24)


def message_of(row) -> dict:
    return {**json.loads(row["contents"]), "request_id": row["id"]}


def make(state, number: int, player: int, kind: int, fields: dict, moment=None) -> dict:
    sender = (people.profiles(state.db, [player]) or [{"fullname": "", "avatar_id": 0, "avatar_url": ""}])[0]
    message = {
        "request_type": kind, "user_id": player, "fullname": sender["fullname"], "avatar_id": sender["avatar_id"],
        "avatar_url": sender["avatar_url"], "topic_name": str(number), "topic_type": "team",
        "time_request": time_text(moment or state.now()), **fields,
    }
    row = state.db.execute(
        "INSERT INTO chat (team, player, kind, contents) VALUES (?, ?, ?, ?)",
        (number, player, kind, json.dumps(message, ensure_ascii=False)),
    )
    return {**message, "request_id": row.lastrowid}


def tell(state, number: int, event: str, data: dict, also=()) -> None:
    there = [each["player"] for each in team.members(state.db, number) if not people.is_made(each["player"])]
    realtime.tell(state, {*there, *also}, event, {"success": 1, "msg": "", **data})


def post(state, number: int, player: int, kind: int, also=(), **fields) -> dict:
    message = make(state, number, player, kind, fields)
    # Who still waits for help is not pushed away by talk.
    state.db.execute(
        "DELETE FROM chat WHERE team = ? AND kind != ? AND id <= "
        "(SELECT id FROM chat WHERE team = ? AND kind != ? ORDER BY id DESC LIMIT 1 OFFSET ?)",
        (number, ASK_HEART, number, ASK_HEART, KEPT),
    )
    state.db.execute(
        "DELETE FROM chat WHERE team = ? AND kind = ? AND json_extract(contents, '$.time_expired') <= ?",
        (number, ASK_HEART, time_text(state.now())),
    )
    tell(state, number, "chat_message_to_topic_result", {"data": message}, also)
    return message


def withdraw(state, number: int, ids: list) -> None:
    state.db.executemany("DELETE FROM chat WHERE id = ? AND team = ?", [(each, number) for each in ids])
    tell(state, number, "chat_has_request_remove_result", {"name": str(number), "list": json.dumps(ids)})


def hear(state, number: int, player: int, what: str) -> None:
    """Something has happened in a team."""
    if what == "joined":
        post(state, number, player, JOINED)
    elif what in ("left", "removed"):
        open_ones = [row["id"] for row in requests_of(state.db, number, player)]
        if open_ones:
            withdraw(state, number, open_ones)
        post(state, number, player, LEFT, also=[player])
    elif what == "role":
        post(state, number, player, NEW_ROLE, dataExt={"new_role": team.member(state.db, player)["role"]})


def requests_of(db, number: int, player: int) -> list:
    return db.execute(
        "SELECT * FROM chat WHERE team = ? AND player = ? AND kind = ?", (number, player, ASK_HEART)
    ).fetchall()


# --- requests


def own_team(call) -> int:
    me = team.member(call.db, call.player)
    if not me or me["team"] != int(call.body["name"]) or call.body["type"] != "team":
        raise Refused(msg="that is another team")
    return me["team"]


def join_topic(call) -> None:
    own_team(call)


def left_topic(call) -> None:
    """Who belongs to a team hears its chat; there is nothing to forget."""


def get_current(call) -> dict:
    number = own_team(call)
    rows = call.db.execute("SELECT * FROM chat WHERE team = ? ORDER BY id", (number,)).fetchall()
    return {"msg_list": [message_of(row) for row in rows], "type": "team", "name": str(number)}


def clean(text: str) -> str:
    """Without what would break lines or turn them round."""
    return re.sub(r"[\x00-\x1f\x7f-\x9f\u061c\u200b\u200e\u200f\u2028-\u202e\u2060-\u206f\ufeff]", " ", text)


def send_message(call) -> None:
    number, kind = own_team(call), call.body["request_type"]
    if kind == STICKER:
        fields = {key: number_of(call.body[key]) for key in ("sticker_cate", "sticker_id")}
        not_too_often(call, "chat")
        post(call.state, number, call.player, STICKER, **fields)
        return
    text = clean(call.body["msg"])
    if kind != TEXT or not text or len(text.encode("utf-16-le")) // 2 > LONGEST_TEXT:
        raise Refused(msg="not a message")
    fields = {key: number_of(call.body.get(key, 0)) for key in ("sticker_cate", "sticker_id")}
    not_too_often(call, "chat")
    post(call.state, number, call.player, TEXT, msg=text, **fields)


def ask_again_from(state, player: int) -> str:
    row = state.db.execute("SELECT again FROM chat_asked WHERE player = ?", (player,)).fetchone()
    return row["again"] if row else time_text(state.now())


def ask_heart(state, number: int, player: int) -> dict:
    now = state.now()
    state.db.execute("INSERT OR REPLACE INTO chat_asked VALUES (?, ?)", (player, time_text(now + ASK_AGAIN)))
    # A new request takes the place of the last one.
    before = [row["id"] for row in requests_of(state.db, number, player)]
    if before:
        withdraw(state, number, before)
    return post(state, number, player, ASK_HEART, accepted_number=0, accepted_users=[], time_expired=time_text(now + OPEN_FOR))


def send_request_heart(call) -> None:
    number = own_team(call)
    if ask_again_from(call.state, call.player) > time_text(call.state.now()):
        raise Refused(msg="too early")
    ask_heart(call.state, number, call.player)


def request_time(call) -> dict:
    own_team(call)
    again, now = ask_again_from(call.state, call.player), time_text(call.state.now())
    return {"heartTime": again, "boostCardTime": now, "serverTime": now}


def help_with_heart(state, number: int, request: int, player: int) -> dict:
    row = state.db.execute("SELECT * FROM chat WHERE id = ? AND team = ? AND kind = ?", (request, number, ASK_HEART)).fetchone()
    message = message_of(row) if row else {"request_id": request, "request_type": ASK_HEART}
    is_open = row and row["player"] != player and player not in message["accepted_users"]
    if not is_open or message["time_expired"] <= time_text(state.now()):
        raise Refused(data={**message, "msg": "Social/help_gone"})
    if message["accepted_number"] >= MOST_HELPERS:
        raise Refused(data={**message, "msg": "Social/help_full"})
    message["accepted_users"].append(player)
    message["accepted_number"] += 1
    state.db.execute("UPDATE chat SET contents = ? WHERE id = ?", (json.dumps(message, ensure_ascii=False), request))
    team.note_help(state, player)
    if not people.is_made(row["player"]):
        gift.give(state, row["player"], player)
    tell(state, number, "chat_has_request_change_result", {"data": message})
    receiver = people.profiles(state.db, [row["player"]])
    post(state, number, player, SENT_HEART, dataExt={"user_received": receiver[0] if receiver else {}})
    return message


def accept_heart(call) -> dict:
    return help_with_heart(call.state, own_team(call), int(call.body["request_id"]), call.player)


def add(app: web.Application) -> None:
    team.listeners.append(hear)
    for path, handler in {
        "chat_join_topic": join_topic, "chat_left_topic": left_topic, "chat_get_current_message": get_current,
        "chat_message_to_topic": send_message, "chat_send_request_heart": send_request_heart,
        "chat_user_request_time": request_time, "chat_accept_request_heart": accept_heart,
    }.items():
        answer(app, "/chat/" + path, handler)
