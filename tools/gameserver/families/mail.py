"""The players' inbox. /control puts mails into it:

  "mails": [{"title": "A gift", "email_type": 1, "gift": [{"type": 1, "number": 5}], "user_id": 3}]

Without "user_id" it is for everybody, also for who comes later. "gift" and "data_extension" may be records or their text;
the other fields are those that the game reads. A gift counts as claimed once it is in the player's saved game. Until then
whoever asks again hears yes again, even after it has expired: the first answer may have been lost.
"""

import json
import time

from calls import Refused, answer
from families.save import read as read_save
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS mail (
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER, title TEXT, content TEXT, sent_by TEXT, createdAt TEXT,
  expire_time TEXT, email_type INTEGER, gift TEXT, tracking_location TEXT, data_extension TEXT);
CREATE TABLE IF NOT EXISTS mail_state (
  player INTEGER NOT NULL, mail INTEGER NOT NULL, is_read INTEGER NOT NULL DEFAULT 0,
  claimed_in INTEGER NOT NULL DEFAULT 0,  -- the session in which it was first asked for; 0 for never
  is_deleted INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, mail)) WITHOUT ROWID;
"""

GIFT, FORCE_SET, FORCE_SET_UNASKED = 1, 3, 4
FIRST_DAY = 1_767_225_600  # the year 2026


def mails_of(call, ids=None) -> list:
    """The player's mails, the newest first. "is_claimed": what it holds is in the saved game."""
    rows = call.db.execute(
        "SELECT mail.*, IFNULL(is_read, 0) AS is_read, IFNULL(claimed_in, 0) AS claimed_in FROM mail "
        "LEFT JOIN mail_state ON mail = mail.id AND mail_state.player = ? "
        "WHERE (mail.player IS NULL OR mail.player = ?) AND NOT IFNULL(is_deleted, 0) ORDER BY mail.id DESC",
        (call.player, call.player),
    )
    saved = read_save(call, "cr_i")
    mails = [dict(row) for row in rows if ids is None or row["id"] in ids]
    for mail in mails:
        mail["is_claimed"] = int(saved.get("mail%d" % mail["id"]) == 1)
        mail["is_for_all"] = int(mail.pop("player") is None)
        if mail["claimed_in"]:
            mail["expire_time"] = ""
    return mails


WELCOME = {
    "English": ("Welcome, chef!", "We're glad you're here. A little something for your kitchen!", "The kitchen team"),
    "Vietnamese": ("Chào mừng đầu bếp!", "Rất vui có bạn ở đây. Tặng bạn chút quà cho căn bếp!", "Đội ngũ nhà bếp"),
}


def welcome(call, player: int) -> None:
    """Each player once, at the first login on the living server."""
    known = call.db.execute("SELECT 1 FROM mail WHERE player = ? AND tracking_location = 'welcome'", (player,)).fetchone()
    if known or not call.state.is_alive:
        return
    title, content, sender = WELCOME.get(call.body.get("client_info", {}).get("language"), WELCOME["English"])
    gift = [{"type": 1, "number": 20}]
    send(call.state, [{"title": title, "content": content, "sent_by": sender, "email_type": GIFT, "gift": gift,
                       "tracking_location": "welcome", "user_id": player}])


def get_mail(call) -> list:
    mails = mails_of(call)
    # One that was carried out without being shown would only come again and again.
    mails = [mail for mail in mails if not (mail["email_type"] == FORCE_SET_UNASKED and mail["is_claimed"])]
    for mail in mails:
        del mail["claimed_in"]
    return mails


def note(call, mail: int, field: str, value: int) -> None:
    call.db.execute("INSERT OR IGNORE INTO mail_state (player, mail) VALUES (?, ?)", (call.player, mail))
    call.db.execute("UPDATE mail_state SET %s = ? WHERE player = ? AND mail = ?" % field, (value, call.player, mail))


def read(call) -> None:
    for row in mails_of(call, call.body["email_ids"]):
        note(call, row["id"], "is_read", 1)


def is_over(call, mail) -> bool:
    return mail["expire_time"] != "" and mail["expire_time"] <= time_text(call.state.now())


def try_claim(call, mail) -> bool:
    if mail["is_claimed"] or mail["email_type"] not in (GIFT, FORCE_SET, FORCE_SET_UNASKED) or is_over(call, mail):
        return False
    note(call, mail["id"], "claimed_in", call.session)
    note(call, mail["id"], "is_read", 1)
    return True


def claim(call) -> None:
    if not any([try_claim(call, mail) for mail in mails_of(call, [call.body["email_id"]])]):
        raise Refused(msg="there is nothing to claim")


def claim_all(call) -> dict:
    """Only gifts: the game adds up what all of them hold."""
    gifts = [mail for mail in mails_of(call, call.body["email_ids"]) if mail["email_type"] == GIFT]
    return {"email_ids": [mail["id"] for mail in gifts if try_claim(call, mail)]}


def delete(call) -> dict:
    """All but what may still be claimed. The saved game may be a moment late, so having been asked for is enough."""
    gone = []
    for mail in mails_of(call, call.body["email_ids"]):
        is_open = not mail["claimed_in"] and not is_over(call, mail)
        if mail["email_type"] in (GIFT, FORCE_SET, FORCE_SET_UNASKED) and is_open:
            continue
        note(call, mail["id"], "is_deleted", 1)
        gone.append(mail["id"])
    return {"email_ids": gone}


def check_force_set(call) -> None:
    """Whether it may be carried out; the game says when it was."""
    if not any(mail["email_type"] == FORCE_SET and not mail["is_claimed"] for mail in mails_of(call, [call.body["email_id"]])):
        raise Refused(msg="there is nothing to set")


def next_id(state) -> int:
    """Never one that an earlier server has given: saved games, which note what they have, outlive it."""
    last = state.db.execute("SELECT IFNULL(MAX(id), 0) FROM mail").fetchone()[0]
    return max(last + 1, int(time.time()) - FIRST_DAY)


def send(state, mails: list) -> None:
    for mail in mails:
        fields = {
            "id": next_id(state),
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
            if key in fields and key != "id":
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
