"""The social network: accounts with a name and a password, and their pictures, a smile on a ground that tells them apart.

Who knows both learns the account's id, with which the game logs in. So the id is a secret too: it is shown to nobody, and
follows from the password anew at each login. The password itself never comes here, only a key that the device makes of it.
"""

import colorsys
import hmac
import secrets
import struct
import unicodedata
import zlib

from aiohttp import web

from calls import Refused, answer, hash_of, not_too_often, recent, text_of
from families.player import LONGEST_NAME, is_seen
from state import asked_by

TABLES = """
CREATE TABLE IF NOT EXISTS social_account (
  plain_name TEXT PRIMARY KEY, name TEXT NOT NULL, salt BLOB NOT NULL, id_hash TEXT NOT NULL) WITHOUT ROWID;
"""

MOST_TRIES = 5  # at one account's password, in a minute, by one address; at this machine as many as anybody likes
SIZE = 128
SKIN, LINE = (255, 214, 120), (74, 37, 69)


def id_of(salt: bytes, key: str) -> str:
    return "1%039d" % int.from_bytes(hmac.digest(salt, key.encode(), "sha256")[:16], "big")


def log_in(call) -> dict:
    """A name that is free becomes an account if "is_new" says so."""
    name, key = " ".join(text_of(call.body["name"], LONGEST_NAME).split()), text_of(call.body["key"], 100)
    plain_name = unicodedata.normalize("NFKC", name).casefold()
    row = call.db.execute("SELECT * FROM social_account WHERE plain_name = ?", (plain_name,)).fetchone()
    if not row:
        if not is_seen(name):
            raise Refused(status="no_name")
        if not call.body.get("is_new"):
            raise Refused(status="unknown")
        salt = secrets.token_bytes(16)
        call.db.execute("INSERT INTO social_account VALUES (?, ?, ?, ?)", (plain_name, name, salt, hash_of(id_of(salt, key))))
        return {"id": id_of(salt, key), "name": name}
    tries, account = "password from %s of %s" % (asked_by.get(), plain_name), id_of(row["salt"], key)
    if asked_by.get():
        not_too_often(call, tries, MOST_TRIES, 60)
    if not hmac.compare_digest(hash_of(account), row["id_hash"]):
        raise Refused(status="wrong")
    recent.pop((call.player, tries), None)
    return {"id": account, "name": row["name"]}


def colour_at(x: float, y: float, ground: tuple) -> tuple:
    """Counted from the middle; the edge is at 1."""
    distance = (x * x + y * y) ** 0.5
    is_eye = (abs(x) - 0.26) ** 2 / 0.006 + (y + 0.16) ** 2 / 0.016 < 1
    is_mouth = 0.1 < y and 0.36 < (x * x + (y - 0.02) ** 2) ** 0.5 < 0.44
    if distance > 0.74:
        return ground
    return LINE if distance > 0.68 or is_eye or is_mouth else SKIN


def draw(number: int) -> bytes:
    ground = tuple(int(255 * part) for part in colorsys.hsv_to_rgb(number * 0.381 % 1, 0.5, 0.95))
    rows = bytearray()
    for row in range(SIZE):
        rows.append(0)
        for column in range(SIZE):
            rows += bytes(colour_at(column / SIZE * 2 - 1, row / SIZE * 2 - 1, ground))

    def chunk(name: bytes, data: bytes) -> bytes:
        return struct.pack(">I", len(data)) + name + data + struct.pack(">I", zlib.crc32(name + data))

    head = struct.pack(">IIBBBBB", SIZE, SIZE, 8, 2, 0, 0, 0)
    return b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", head) + chunk(b"IDAT", zlib.compress(bytes(rows))) + chunk(b"IEND", b"")


async def picture(request: web.Request) -> web.Response:
    return web.Response(body=draw(int(request.match_info["account"])), content_type="image/png")


def add(app: web.Application) -> None:
    answer(app, "/social/login", log_in, needs_login=False)
    app.router.add_get(r"/social/{account:\d{1,40}}/picture", picture)
