"""Codes that players type in for a gift. /control makes them:

  "codes": [{"code": "WELCOME2026", "reward": [{"type": 1, "number": 5}], "uses": 100}]

A code counts in any mixture of upper and lower case (of the letters A to Z), once for each player, and for so many players; without "uses" for all.
Whoever asks again gets the same answer until the reward is in the saved game: the first answer may have been lost.
"""

import json

from calls import Refused, answer
from families.save import has_gift

TABLES = """
CREATE TABLE IF NOT EXISTS code (code TEXT PRIMARY KEY, reward TEXT NOT NULL, uses INTEGER) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS code_use (
  code TEXT NOT NULL, player INTEGER NOT NULL,
  session INTEGER NOT NULL,  -- in which it was asked for first
  PRIMARY KEY (code, player)) WITHOUT ROWID;
"""

UNKNOWN, USED, USED_UP = "1", "2", "3"


def plain(code: str) -> str:
    """Exactly as the game names the gift in the saved game: a spelling of which only one side knew would pay again."""
    return code.strip(" \t").encode().upper().decode()


def claim(call) -> dict:
    code = plain(call.body["giftcode"])
    row = call.db.execute("SELECT * FROM code WHERE code = ?", (code,)).fetchone()
    if not row:
        raise Refused(status=UNKNOWN)
    if has_gift(call, "code_" + code):
        raise Refused(status=USED)
    users = [use["player"] for use in call.db.execute("SELECT player FROM code_use WHERE code = ?", (code,))]
    if call.player not in users:
        if row["uses"] is not None and len(users) >= row["uses"]:
            raise Refused(status=USED_UP)
        call.db.execute("INSERT INTO code_use VALUES (?, ?, ?)", (code, call.player, call.session))
    return {"reward": row["reward"]}


def make(state, codes: list) -> None:
    for code in codes:
        state.db.execute(
            "INSERT OR REPLACE INTO code VALUES (?, ?, ?)",
            (plain(code["code"]), json.dumps(code["reward"]), code.get("uses")),
        )


# Told on the fan page, which is in pages.py.
FAN_PAGE = {"code": "JOINFEED", "reward": [{"type": 1, "number": 20}, {"type": 5, "number": 1}]}


def add(app) -> None:
    make(app["state"], [FAN_PAGE])
    answer(app, "/giftcode/claim", claim)
    app["state"].steering["codes"] = make
