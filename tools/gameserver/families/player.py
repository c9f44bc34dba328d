"""What players tell about themselves. What they learn about each other is in people.py."""

from calls import Refused, answer

TABLES = """
CREATE TABLE IF NOT EXISTS player_log (
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, action TEXT NOT NULL, data TEXT NOT NULL);
"""

LONGEST_NAME = 40


def change_profile(call) -> None:
    if not isinstance(call.body["fullname"], str) or not 0 < len(call.body["fullname"]) <= LONGEST_NAME:
        raise Refused(msg="that is no name")
    call.db.execute(
        "UPDATE player SET fullname = ?, avatar_id = ?, avatar_url = ? WHERE id = ?",
        (call.body["fullname"], int(call.body["avatar_id"]), str(call.body["avatar_url"]), call.player),
    )


def log(call) -> None:
    call.db.execute(
        "INSERT INTO player_log (player, action, data) VALUES (?, ?, ?)",
        (call.player, call.body["action"], repr(call.body["action_data"])),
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
