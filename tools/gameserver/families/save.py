"""The saved game of each player: one JSON object for each category, such as "cr_i" for the balances.

It is written whole, category by category, or by what has changed: {category: {"ch": {key: value}, "del": [key]}}. What others are
shown of the player's progress is read from it as it is written.
"""

import datetime
import json

from aiohttp import web

from calls import Refused, answer
from families import people
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS save (
  player INTEGER NOT NULL, category TEXT NOT NULL, contents TEXT NOT NULL, PRIMARY KEY (player, category)) WITHOUT ROWID;
"""

LONGEST_SAVE = 1 << 20  # letters; a game that begins anew sends all of it at once, and no request may be longer


def write(call, category: str, contents) -> None:
    if not isinstance(contents, (dict, list)):
        raise ValueError(category)
    if category == "common_i" and "win_count" in contents:
        people.note(call, level=int(contents["win_count"]))
    text = json.dumps(contents, ensure_ascii=False, separators=(",", ":"))
    call.db.execute("INSERT OR REPLACE INTO save VALUES (?, ?, ?)", (call.player, category, text))


def sign(call) -> dict:
    """Notes who wrote, and when. The time is the saved game's version too, so it only ever grows."""
    whole = call.db.execute("SELECT SUM(LENGTH(category) + LENGTH(contents)) FROM save WHERE player = ?", (call.player,)).fetchone()[0]
    if (whole or 0) > LONGEST_SAVE:
        raise Refused(msg="that is too much for a saved game")
    before = call.db.execute("SELECT saved_at FROM player WHERE id = ?", (call.player,)).fetchone()["saved_at"]
    now = time_text(call.state.now())
    if now <= before:
        last = datetime.datetime.strptime(before, "%Y/%m/%d %H:%M:%S")
        now = time_text(last + datetime.timedelta(seconds=1))
    call.db.execute(
        "UPDATE player SET saved_at = ?, saved_by = ? WHERE id = ?", (now, call.device, call.player)
    )
    return {"last_time_sync": now}


def read(call, category: str) -> dict:
    """What the saved game holds there."""
    row = call.db.execute(
        "SELECT contents FROM save WHERE player = ? AND category = ?", (call.player, category)
    ).fetchone()
    return json.loads(row["contents"]) if row else {}


def has_gift(call, name: str) -> bool:
    """Whether a gift is in the balances. The game notes it there in the moment in which it pays."""
    return read(call, "cr_i").get(name) == 1


def get(call) -> dict:
    rows = call.db.execute("SELECT category, contents FROM save WHERE player = ?", (call.player,))
    wanted = call.body.get("keys")
    return {row["category"]: json.loads(row["contents"]) for row in rows if not wanted or row["category"] in wanted}


def refuse_late(call, balances: dict) -> int:
    """A push that was held up on its way undoes nothing that came after it. Each has a number; an older game's has none.

    Gives that of the one before. If the game knows of a newer one that has arrived, this is an older copy that was put back.
    """
    newest = read(call, "cr_i").get("push", 0)
    if "push" in balances and balances["push"] <= newest:
        raise Refused(status="late", data={"push": newest})
    return newest


def set_some(call) -> dict:
    before = refuse_late(call, call.body.get("cr_i", {}))
    for category, contents in call.body.items():
        write(call, category, contents)
    return {**sign(call), "push_before": before}


def set_all(call) -> dict:
    refuse_late(call, call.body.get("cr_i", {}))
    call.db.execute("DELETE FROM save WHERE player = ?", (call.player,))
    return set_some(call)


def merge(call) -> dict:
    before = refuse_late(call, call.body.get("cr_i", {}).get("ch", {}))
    for category, entry in call.body.items():
        contents = read(call, category)
        contents.update(entry.get("ch", {}))
        for key in entry.get("del", []):
            contents.pop(key, None)
        write(call, category, contents)
    return {**sign(call), "push_before": before}


async def show(request: web.Request) -> web.Response:
    rows = request.app["state"].db.execute(
        "SELECT category, contents FROM save WHERE player = ?", (int(request.query["player"]),)
    )
    return web.json_response({row["category"]: json.loads(row["contents"]) for row in rows})


def add(app) -> None:
    app.router.add_get("/control/save", show)
    answer(app, "/player/get_client_data", get)
    answer(app, "/player/set_client_data", set_some)
    answer(app, "/player/set_client_data_force", set_all)
    answer(app, "/player/merge_client_data", merge)
