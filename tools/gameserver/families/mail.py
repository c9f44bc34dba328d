"""The players' inbox. /control puts mails into it:

  "mails": [{"title": "A gift", "email_type": 1, "gift": [{"type": 1, "number": 5}], "user_id": 3}]

Without "user_id" it is for everybody, also for who comes later. "gift" and "data_extension" may be records or their text;
the other fields are those that the game reads. What a mail holds is given once: whoever asks again in the same session, after
an answer that was lost, hears yes again, and anybody later hears no.
"""

import json

from calls import Refused, answer
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS mail (
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER, title TEXT, content TEXT, sent_by TEXT, createdAt TEXT,
  expire_time TEXT, email_type INTEGER, gift TEXT, tracking_location TEXT, data_extension TEXT);
CREATE TABLE IF NOT EXISTS mail_state (
  player INTEGER NOT NULL, mail INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0,
  claimed_in INTEGER NOT NULL DEFAULT 0,  -- the session in which it was claimed
  is_deleted INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, mail)) WITHOUT ROWID;
"""

GIFT, FORCE_SET, FORCE_SET_UNASKED = 1, 3, 4


def mails_of(call, ids=None) -> list:
    """The player's mails, the newest first."""
    rows = call.db.execute(
        "SELECT mail.*, IFNULL(is_read, 0) AS is_read, IFNULL(claimed_in, 0) AS claimed_in FROM mail "
        "LEFT JOIN mail_state ON mail = mail.id AND mail_state.player = ? "
        "WHERE (mail.player IS NULL OR mail.player = ?) AND NOT IFNULL(is_deleted, 0) ORDER BY mail.id DESC",
        (call.player, call.player),
    )
    return [row for row in rows if ids is None or row["id"] in ids]


def get_mail(call) -> list:
    mails = []
    for row in mails_of(call):
        # Done with once the game has said so; it is not shown, so it would only come again and again.
        if row["email_type"] == FORCE_SET_UNASKED and row["claimed_in"]:
            continue
        mail = {key: row[key] for key in row.keys() if key not in ("player", "claimed_in")}
        mail["is_claimed"] = int(row["claimed_in"] != 0)
        mail["is_for_all"] = int(row["player"] is None)
        mails.append(mail)
    return mails


def note(call, mail: int, field: str, value: int) -> None:
    call.db.execute("INSERT OR IGNORE INTO mail_state (player, mail) VALUES (?, ?)", (call.player, mail))
    call.db.execute("UPDATE mail_state SET %s = ? WHERE player = ? AND mail = ?" % field, (value, call.player, mail))


def read(call) -> None:
    for row in mails_of(call, call.body["email_ids"]):
        note(call, row["id"], "is_read", 1)


def try_claim(call, row) -> bool:
    if row["claimed_in"] not in (0, call.session) or row["email_type"] not in (GIFT, FORCE_SET, FORCE_SET_UNASKED):
        return False
    if row["expire_time"] and row["expire_time"] <= time_text(call.state.now()):
        return False
    note(call, row["id"], "claimed_in", call.session)
    note(call, row["id"], "is_read", 1)
    return True


def claim(call) -> None:
    if not any([try_claim(call, row) for row in mails_of(call, [call.body["email_id"]])]):
        raise Refused(msg="there is nothing to claim")


def claim_all(call) -> dict:
    """Only gifts that nobody has claimed: the game adds up what all of them hold."""
    rows = [row for row in mails_of(call, call.body["email_ids"]) if row["email_type"] == GIFT and not row["claimed_in"]]
    return {"email_ids": [row["id"] for row in rows if try_claim(call, row)]}


def delete(call) -> dict:
    """All but what may still be claimed."""
    gone = []
    for row in mails_of(call, call.body["email_ids"]):
        is_over = row["expire_time"] and row["expire_time"] <= time_text(call.state.now())
        if row["email_type"] in (GIFT, FORCE_SET, FORCE_SET_UNASKED) and not row["claimed_in"] and not is_over:
            continue
        note(call, row["id"], "is_deleted", 1)
        gone.append(row["id"])
    return {"email_ids": gone}


def check_force_set(call) -> None:
    """Whether it may be carried out; the game says when it was."""
    if not any(row["email_type"] == FORCE_SET and not row["claimed_in"] for row in mails_of(call, [call.body["email_id"]])):
        raise Refused(msg="there is nothing to set")


def send(state, mails: list) -> None:
    for mail in mails:
        fields = {
            "player": mail.get("user_id"),
            "title": "",
            "content": "",
            "sent_by": "",
            "createdAt": time_text(state.now()),
            "expire_time": "",
            "email_type": 0,
            "gift": "",
            "tracking_location": "",
            "data_extension": "",
        }
        for key, value in mail.items():
            if key in fields:
                fields[key] = json.dumps(value) if isinstance(value, (dict, list)) else value
        state.db.execute(
            "INSERT INTO mail (%s) VALUES (%s)" % (", ".join(fields), ", ".join("?" * len(fields))), list(fields.values())
        )


def add(app) -> None:
    answer(app, "/mail/get_mail", get_mail)
    answer(app, "/mail/read", read)
    answer(app, "/mail/claim_reward", claim)
    answer(app, "/mail/claim_all", claim_all)
    answer(app, "/mail/delete", delete)
    answer(app, "/mail/claim_force_set", check_force_set)
    answer(app, "/mail/claim_force_set_success", claim)
    app["state"].steering["mails"] = send
