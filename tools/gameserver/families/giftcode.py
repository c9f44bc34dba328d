"""Codes that players type in for a gift. /control makes them:

  "codes": [{"code": "WELCOME2026", "reward": [{"type": 1, "number": 5}], "uses": 100}]

A code counts in any mixture of upper and lower case, once for each player, and for so many players; without "uses" for all.
"""

import json

from calls import Refused, answer

TABLES = """
CREATE TABLE IF NOT EXISTS code (code TEXT PRIMARY KEY, reward TEXT NOT NULL, uses INTEGER) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS code_use (
  code TEXT NOT NULL, player INTEGER NOT NULL, session INTEGER NOT NULL, PRIMARY KEY (code, player)) WITHOUT ROWID;
"""

UNKNOWN, USED, USED_UP = "1", "2", "3"


def claim(call) -> dict:
    row = call.db.execute("SELECT * FROM code WHERE code = ?", (call.body["giftcode"].strip().upper(),)).fetchone()
    if not row:
        raise Refused(status=UNKNOWN)
    use = call.db.execute("SELECT session FROM code_use WHERE code = ? AND player = ?", (row["code"], call.player)).fetchone()
    if use:
        raise Refused(status=USED)
    count = call.db.execute("SELECT COUNT(*) FROM code_use WHERE code = ?", (row["code"],)).fetchone()[0]
    if row["uses"] is not None and count >= row["uses"]:
        raise Refused(status=USED_UP)
    call.db.execute("INSERT INTO code_use VALUES (?, ?, ?)", (row["code"], call.player, call.session))
    return {"reward": row["reward"]}


def make(state, codes: list) -> None:
    for code in codes:
        state.db.execute(
            "INSERT OR REPLACE INTO code VALUES (?, ?, ?)",
            (code["code"].upper(), json.dumps(code["reward"]), code.get("uses")),
        )


def add(app) -> None:
    answer(app, "/giftcode/claim", claim)
    app["state"].steering["codes"] = make
