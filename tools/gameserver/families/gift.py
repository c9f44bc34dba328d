"""Lives that teammates have sent, until they are taken."""

from calls import Refused, answer

TABLES = """
CREATE TABLE IF NOT EXISTS gift (
  gift_id INTEGER PRIMARY KEY AUTOINCREMENT, sender_id INTEGER NOT NULL, receiver_id INTEGER NOT NULL,
  gift_type INTEGER NOT NULL, number INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS gift_receiver ON gift (receiver_id);
"""

HEART = 11
MOST = 50  # the oldest go first


def give(state, receiver: int, sender: int) -> None:
    state.db.execute("INSERT INTO gift VALUES (NULL, ?, ?, ?, 1)", (sender, receiver, HEART))
    state.db.execute(
        "DELETE FROM gift WHERE receiver_id = ? AND gift_id NOT IN "
        "(SELECT gift_id FROM gift WHERE receiver_id = ? ORDER BY gift_id DESC LIMIT ?)", (receiver, receiver, MOST)
    )


def get(call) -> dict:
    rows = call.db.execute("SELECT * FROM gift WHERE receiver_id = ? ORDER BY gift_id", (call.player,))
    return {"list_gift": [dict(row) for row in rows]}


def claim(call) -> None:
    taken = call.db.execute(
        "DELETE FROM gift WHERE gift_id = ? AND receiver_id = ?", (int(call.body["gift_id"]), call.player)
    )
    if not taken.rowcount:
        raise Refused(msg="there is no such gift")


def add(app) -> None:
    answer(app, "/player/get_gift", get)
    answer(app, "/player/claim_gift", claim)
