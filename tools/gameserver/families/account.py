"""Who plays: logging in by device or by a social account.

A device that logs in for the first time gets a player of its own. The first login with a social account takes that
player along, progress and all; from then on the player belongs to the social account and is found from any device. Only
the device that logged in last may go on; others are told that their token is invalid.

The social account's id is what lets a device in; see social.py. Those from before there were passwords are short, and anybody
can work them out. They let in only the devices that had them then, until one of these brings an account with a password.
"""

import secrets

from calls import Refused, answer, hash_of, text_of
from families import mail, people
from families.player import LONGEST_NAME, is_seen, picture_of
from families.save import read as read_save
from state import time_text

SHORTEST_SECRET, LONGEST_ID = 32, 100

TABLES = f"""
CREATE TABLE IF NOT EXISTS player (
  id INTEGER PRIMARY KEY AUTOINCREMENT, fullname TEXT NOT NULL DEFAULT '', avatar_id INTEGER NOT NULL DEFAULT 0,
  avatar_url TEXT NOT NULL DEFAULT '', start_version TEXT NOT NULL DEFAULT '',
  social TEXT UNIQUE,                    -- the hash of the social account's id, if there is one; an old id as it is
  saved_at TEXT NOT NULL DEFAULT '',     -- when the saved game was last written; never the same twice
  saved_by TEXT NOT NULL DEFAULT '');    -- by which device
CREATE TABLE IF NOT EXISTS device (id TEXT PRIMARY KEY, player INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS session (
  id INTEGER PRIMARY KEY AUTOINCREMENT, token TEXT UNIQUE NOT NULL, player INTEGER NOT NULL, device TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS session_player ON session (player);
CREATE TABLE IF NOT EXISTS ended_session (  -- the last of each device
  player INTEGER NOT NULL, device TEXT NOT NULL, token TEXT NOT NULL, PRIMARY KEY (player, device)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS old_login (player INTEGER NOT NULL, device TEXT NOT NULL, PRIMARY KEY (player, device)) WITHOUT ROWID;
INSERT OR IGNORE INTO old_login
  SELECT player, device FROM (
    SELECT player, device FROM session UNION SELECT player, id FROM device UNION SELECT id, saved_by FROM player)
  JOIN player ON player.id = player WHERE length(social) < {SHORTEST_SECRET} AND device != '';
"""


def add_player(call) -> int:
    version = str(call.body.get("client_info", {}).get("app_version", ""))[:LONGEST_ID]
    player = call.db.execute("INSERT INTO player (start_version) VALUES (?)", (version,)).lastrowid
    call.db.execute("UPDATE player SET fullname = ? WHERE id = ?", ("Chef%d" % player, player))
    return player


def log_in(call, player: int) -> dict:
    """Begins the only session in which the player may now play, and says how things stand."""
    call.player = player
    country = text_of(call.body.get("client_info", {}).get("country", ""), people.LONGEST_COUNTRY)
    if country:
        people.note(call, country=country)
    row = call.db.execute("SELECT * FROM player WHERE id = ?", (player,)).fetchone()
    token, device = secrets.token_urlsafe(32), call.body["device_id"]
    call.db.execute("INSERT OR REPLACE INTO ended_session SELECT player, device, token FROM session WHERE player = ?", (player,))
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
    device = text_of(call.body["device_id"], LONGEST_ID)
    if not device:
        raise Refused(data={"need_create_new_device": 1})
    row = call.db.execute(
        "SELECT player, social FROM device JOIN player ON player.id = player WHERE device.id = ?", (device,)
    ).fetchone()
    if row and (not row["social"] or call.body["user_id"] == row["player"]):
        return log_in(call, row["player"])
    # Nobody has played here yet, or somebody who was signed out and comes back by the social account alone. The device is the
    # next guest's from now on, who finds that game again each time that the other one has played and left.
    player = add_player(call)
    call.db.execute("INSERT OR REPLACE INTO device VALUES (?, ?)", (device, player))
    return log_in(call, player)


def player_from_before(call, device: str):
    """{id, social} of the one whom the device has played for, and whose account has no password on this server, or None."""
    return call.db.execute(
        "SELECT id, social FROM old_login JOIN player ON id = player "
        "WHERE device = ? AND id = ? AND social NOT IN (SELECT id_hash FROM social_account)", (device, call.body["user_id"]),
    ).fetchone()


def player_of_account(call, account: str, device: str) -> int:
    before = player_from_before(call, device)
    if len(account) < SHORTEST_SECRET:
        if not before or before["social"] != account:
            raise Refused(msg="no account")
        return before["id"]
    row = call.db.execute("SELECT id FROM player WHERE social = ?", (hash_of(account),)).fetchone()
    if row:
        return row["id"]
    if before:
        call.db.execute("UPDATE player SET social = ? WHERE id = ?", (hash_of(account), before["id"]))
        return before["id"]
    own = call.db.execute(
        "SELECT player.id FROM device JOIN player ON player.id = player "
        "WHERE device.id = ? AND player.id = ? AND social IS NULL", (device, call.body["user_id"])
    ).fetchone()
    player, name = own["id"] if own else add_player(call), str(call.body["fullname"])[:LONGEST_NAME]
    if not is_seen(name):
        raise Refused(msg="that is no name")
    call.db.execute(
        "UPDATE player SET social = ?, fullname = ?, avatar_id = -1, avatar_url = ? WHERE id = ?",
        (hash_of(account), name, picture_of(player, call.body["avatar_url"]), player),
    )
    return player


def by_social_account(call) -> dict:
    player = player_of_account(call, text_of(call.body["username"], LONGEST_ID), text_of(call.body["device_id"], LONGEST_ID))
    answer = log_in(call, player)
    # Until its gift is in the saved game: the answer may be lost, and the game may end with it.
    answer["is_first_login_cloud"] = int(read_save(call, "common_i").get("login_fb_reward") != 1)
    state = call.db.execute("SELECT saved_at FROM player WHERE id = ?", (player,)).fetchone()
    answer["need_force_push"] = int(state["saved_at"] == "")
    # The accounts began anew. The device brings the player back, and has to name a password again.
    account = hash_of(call.body["username"])
    if not call.db.execute("SELECT 1 FROM social_account WHERE id_hash = ?", (account,)).fetchone():
        answer["needs_password"] = 1
        call.db.execute("INSERT OR IGNORE INTO old_login VALUES (?, ?)", (player, call.body["device_id"]))
    return answer


def add(app) -> None:
    answer(app, "/auth/user_login_by_device_id", by_device, needs_login=False)
    answer(app, "/auth/user_login_by_cloud_username", by_social_account, needs_login=False)
