"""Who plays: logging in by device or by a social account.

A device that logs in for the first time gets a player of its own. The first login with a social account takes that
player along, progress and all; from then on the player belongs to the social account and is found from any device. Only
the device that logged in last may go on; others are told that their token is invalid.
"""

import secrets

from calls import Refused, answer, hash_of
from families import mail
from families.player import LONGEST_NAME, is_picture
from families.save import read as read_save
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS player (
  id INTEGER PRIMARY KEY AUTOINCREMENT, fullname TEXT NOT NULL DEFAULT '', avatar_id INTEGER NOT NULL DEFAULT 0,
  avatar_url TEXT NOT NULL DEFAULT '', start_version TEXT NOT NULL DEFAULT '',
  social TEXT UNIQUE,                    -- the social account, if there is one
  saved_at TEXT NOT NULL DEFAULT '',     -- when the saved game was last written; never the same twice
  saved_by TEXT NOT NULL DEFAULT '');    -- by which device
CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, player INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS session (
  id INTEGER PRIMARY KEY AUTOINCREMENT, token TEXT UNIQUE NOT NULL, player INTEGER NOT NULL, device TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS session_player ON session (player);
"""


def add_player(call) -> int:
    version = str(call.body.get("client_info", {}).get("app_version", ""))
    player = call.db.execute("INSERT INTO player (start_version) VALUES (?)", (version,)).lastrowid
    call.db.execute("UPDATE player SET fullname = ? WHERE id = ?", ("Chef%d" % player, player))
    return player


def log_in(call, player: int) -> dict:
    """Begins the only session in which the player may now play, and says how things stand."""
    row = call.db.execute("SELECT * FROM player WHERE id = ?", (player,)).fetchone()
    token, device = secrets.token_urlsafe(32), call.body["device_id"]
    call.db.execute("DELETE FROM session WHERE player = ?", (player,))
    call.db.execute("INSERT INTO session (token, player, device) VALUES (?, ?, ?)", (hash_of(token), player, device))
    known = call.body.get("basic_info", {}).get("last_time_sync", "")
    is_own = call.body["user_id"] == player
    is_known, is_writer = is_own and known == row["saved_at"], is_own and device == row["saved_by"]
    answer = {
        "token": token,
        "user_id": player,
        "fullname": row["fullname"],
        "avatar_id": row["avatar_id"],
        "avatar_url": row["avatar_url"],
        "start_version": row["start_version"],
        "server_time": time_text(call.state.now()),
        "last_time_sync": row["saved_at"],
        # The device's saved game is another one, or somebody else has played on since it last heard of this one.
        "show_choice_popup": int(row["saved_at"] != "" and not is_known and not is_writer),
    }
    mail.welcome(call, player)
    balances = call.db.execute("SELECT contents FROM save WHERE player = ? AND category = 'cr_i'", (player,)).fetchone()
    if balances:
        answer["player_data"] = '{"cr_i":%s}' % balances["contents"]
    return answer


def by_device(call) -> dict:
    device = call.body["device_id"]
    if not device:
        raise Refused(data={"need_create_new_device": 1})
    row = call.db.execute(
        "SELECT player, social FROM device JOIN player ON player.id = player WHERE device.id = ?", (device,)
    ).fetchone()
    if row and row["social"] and call.body["user_id"] != row["player"]:
        # Its player left with a social account and has been signed out here: whoever plays now is somebody else.
        raise Refused(data={"need_create_new_device": 1})
    if row:
        return log_in(call, row["player"])
    player = add_player(call)
    call.db.execute("INSERT INTO device VALUES (?, ?)", (device, player))
    return log_in(call, player)


def by_social_account(call) -> dict:
    name, device = call.body["username"], call.body["device_id"]
    if not name:
        raise Refused(msg="no account")
    row = call.db.execute("SELECT id FROM player WHERE social = ?", (name,)).fetchone()
    if row:
        player = row["id"]
    else:
        own = call.db.execute(
            "SELECT player.id FROM device JOIN player ON player.id = player "
            "WHERE device.id = ? AND player.id = ? AND social IS NULL", (device, call.body["user_id"])
        ).fetchone()
        player, picture = own["id"] if own else add_player(call), str(call.body["avatar_url"])
        call.db.execute(
            "UPDATE player SET social = ?, fullname = ?, avatar_id = -1, avatar_url = ? WHERE id = ?",
            (name, str(call.body["fullname"])[:LONGEST_NAME], picture if is_picture(picture) else "", player),
        )
    answer = log_in(call, player)
    call.player = player
    # Until its gift is in the saved game: the answer may be lost, and the game may end with it.
    answer["is_first_login_cloud"] = int(read_save(call, "common_i").get("login_fb_reward") != 1)
    state = call.db.execute("SELECT saved_at FROM player WHERE id = ?", (player,)).fetchone()
    answer["need_force_push"] = int(state["saved_at"] == "")
    return answer


def add(app) -> None:
    answer(app, "/auth/user_login_by_device_id", by_device, needs_login=False)
    answer(app, "/auth/user_login_by_cloud_username", by_social_account, needs_login=False)
