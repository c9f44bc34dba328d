"""What players tell about themselves. What they learn about each other is in people.py."""

import re
import unicodedata

from calls import Refused, answer, text_of

TABLES = """
CREATE TABLE IF NOT EXISTS player_log (
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, action TEXT NOT NULL, data TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS player_log_player ON player_log (player, id);
"""

LONGEST_NAME, LONGEST_ADDRESS = 40, 400
UNSEEN = "\u115f\u1160\u2800\u3164\uffa0"  # letters and a symbol that take up room and show nothing
MOST_LOGGED, LONGEST_LOGGED = 100, 2000  # entries of a player, and letters of each


def number_of(said, most: int = 9999) -> int:
    """Small, as all are that other players' games are told."""
    number = int(said)
    if not -1 <= number <= most:
        raise Refused(msg="that number means nothing")
    return number


def picture_of(player: int, address) -> str:
    """As others are told it, whose games all fetch it. Our own network's has the player's number, not the account's id."""
    if str(address).startswith("/social/"):
        return "/social/%d/picture" % player
    return address if re.fullmatch(r"https://[\x21-\x7e]{1,%d}" % LONGEST_ADDRESS, str(address)) else ""


def is_seen(name: str) -> bool:
    """Whether others see anything of it."""
    return any(unicodedata.category(letter)[0] in "LNPS" and letter not in UNSEEN for letter in name)


def change_profile(call) -> None:
    name, picture = text_of(call.body["fullname"], LONGEST_NAME), picture_of(call.player, call.body["avatar_url"])
    if not is_seen(name) or not any(letter.isalnum() for letter in name):
        raise Refused(msg="that is no name")
    call.db.execute(
        "UPDATE player SET fullname = ?, avatar_id = ?, avatar_url = ? WHERE id = ?",
        (name, number_of(call.body["avatar_id"]), picture, call.player),
    )


def log(call) -> None:
    entry = (call.player, text_of(call.body["action"], LONGEST_LOGGED), repr(call.body["action_data"])[:LONGEST_LOGGED])
    call.db.execute("INSERT INTO player_log (player, action, data) VALUES (?, ?, ?)", entry)
    call.db.execute(
        "DELETE FROM player_log WHERE player = ? AND id <= "
        "(SELECT id FROM player_log WHERE player = ? ORDER BY id DESC LIMIT 1 OFFSET ?)", (call.player, call.player, MOST_LOGGED)
    )


def add_testers(state, devices: list) -> None:
    state.testers = set(devices)


def utc(call) -> dict:
    """1 for the devices of testers, which /control names: {"testers": ["device id"]}."""
    return {"t": int(call.body["device_id"] in getattr(call.state, "testers", ()))}


def add(app) -> None:
    answer(app, "/player/change_profile", change_profile)
    answer(app, "/player/log", log)
    answer(app, "/player/utc", utc, needs_login=False)
    app["state"].steering["testers"] = add_testers
