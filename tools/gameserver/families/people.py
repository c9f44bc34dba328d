"""The people whom a player meets: other accounts, and 224 made ones, so that one person alone sees what teams are.

The made ones have names, pictures, countries and habits. When they play, how far they have come and whom they have helped
follows from the clock and from their number alone: nothing runs for them, and the same moment always looks the same. While
the server is quiet, as it is in tests, time stands still for them and nobody is online; see "alive" in server.py.
"""

import datetime
import random

from calls import answer
from families import realtime
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS person (
  id INTEGER PRIMARY KEY, fullname TEXT NOT NULL, avatar_id INTEGER NOT NULL, country TEXT NOT NULL,  -- its code
  level INTEGER NOT NULL,  -- when the person was made
  zeal REAL NOT NULL);     -- levels won in a day
CREATE TABLE IF NOT EXISTS standing (  -- what accounts have told of themselves
  player INTEGER PRIMARY KEY, level INTEGER NOT NULL DEFAULT 0, country TEXT NOT NULL DEFAULT '');
"""

FIRST = 700001  # accounts count from 1, and never come so far
COUNT = 224
BEGINNING = datetime.datetime(2026, 1, 1, tzinfo=datetime.timezone.utc)
PICTURES = 12
HIGHEST_LEVEL = 9999
MOST_ASKED_FOR = 5000
LONGEST_NAME = 12  # letters, which is what the game has room for
LONGEST_COUNTRY = 60

COUNTRIES = {
    "US": ("United States", "Ava Mason Harper Logan Chloe Wyatt Zoe Tyler Brooke Kayla Dylan Megan Ruby Cody Hazel Jake Nora Owen"),
    "VN": ("Vietnam", "Mai Anh|Minh Khoa|Thu Trang|Bảo Ngọc|Hải Đăng|Lan Chi|Quang Huy|Ngọc Hân|Thảo Vy|Đức Anh|Hà My|Gia Bảo|Kim Oanh|Tuấn Kiệt"),
    "BR": ("Brazil", "Beatriz Thiago Larissa Rafael Camila Bruno Juliana Felipe Amanda Caio"),
    "DE": ("Germany", "Lena Jonas Greta Felix Hannah Moritz Svenja Till Frieda Anton"),
    "JP": ("Japan", "Yuki Haruto Sakura Ren Aoi Sora Mio Kaito Hina Riku"),
    "FR": ("France", "Camille Hugo Manon Jules Chloé Louis Inès Théo Zélie Bastien"),
    "IN": ("India", "Priya Arjun Ananya Rohan Kavya Vikram Diya Aarav Meera Kabir"),
    "PH": ("Philippines", "Angel Jomar Bea Paolo Trisha Migs Althea Nico Jasmine Carlo"),
}
SHAPES = ("{}", "{}", "{}", "Chef {}", "Chef {}", "{}{n}", "{}_{n}", "{} K.", "{} B.", "Mama {}")


def make_people(db) -> None:
    """Once for each database."""
    if db.execute("SELECT 1 FROM person").fetchone():
        return
    dice, names = random.Random(20260), set()
    codes = ["US"] * 5 + ["VN"] * 4 + ["BR", "BR", "DE", "JP", "FR", "IN", "PH"]
    for number in range(FIRST, FIRST + COUNT):
        name = ""
        while not name or name in names or len(name) > 14:
            code = dice.choice(codes)
            firsts = COUNTRIES[code][1]
            first = dice.choice(firsts.split("|") if "|" in firsts else firsts.split())
            name = dice.choice(SHAPES).format(first, n=dice.choice((7, 11, 22, 88, 95, 99, 2001, 2010)))
        names.add(name)
        if len(name) > LONGEST_NAME:
            name = name.replace(first, first.split()[-1])  # "Chef Bảo Ngọc" is called "Chef Ngọc"
        level = int(20 + 70 * dice.random() ** 1.7)
        db.execute(
            "INSERT INTO person VALUES (?, ?, ?, ?, ?, ?)",
            (number, name, dice.randint(0, PICTURES - 1), code, level, round(0.1 + dice.random() ** 2 * 1.5, 2)),
        )


def is_made(player: int) -> bool:
    return FIRST <= player < FIRST + COUNT


def now(state) -> datetime.datetime:
    """For the made ones."""
    return state.now() if state.is_alive else BEGINNING


def sittings(player: int, day: datetime.datetime) -> list:
    """When somebody plays on a day: on the way, at noon, and longest in the evening."""
    dice = random.Random("%d %s" % (player, day.date()))
    home = random.Random(player).randint(0, 23)  # where on earth it is evening
    times = []
    for hour, chance, longest in ((7, 0.5, 20), (12, 0.5, 25), (19, 0.85, 70), (21, 0.4, 40)):
        if dice.random() < chance:
            start = day + datetime.timedelta(hours=(hour + home) % 24, minutes=dice.randint(0, 70))
            times.append((start, start + datetime.timedelta(minutes=dice.randint(6, longest))))
    return sorted(times)


def presence(state, player: int) -> tuple:
    """Whether somebody is there now, and when they were last."""
    if not is_made(player):
        is_here = realtime.is_online(state, player)
        return is_here, time_text(state.now()) if is_here else realtime.last_online(state, player)
    moment = now(state)
    today = moment.replace(hour=0, minute=0, second=0, microsecond=0)
    last = today - datetime.timedelta(days=3)
    for days in range(3, -1, -1):
        for start, end in sittings(player, today - datetime.timedelta(days=days)):
            if start <= moment < end:
                return state.is_alive, time_text(moment)
            if end <= moment:
                last = max(last, end)
    return False, time_text(last)


def days_since(state) -> float:
    return max(0.0, (now(state) - BEGINNING).total_seconds() / 86400)


def level_of(state, player: int) -> int:
    if is_made(player):
        row = state.db.execute("SELECT level, zeal FROM person WHERE id = ?", (player,)).fetchone()
        # Quick at first, and never beyond the last restaurant.
        return int(row["level"] + min(row["zeal"] * days_since(state), 100) ** 0.75)
    row = state.db.execute("SELECT level FROM standing WHERE player = ?", (player,)).fetchone()
    return row["level"] if row else 0


def week_of(state) -> datetime.datetime:
    """When it began; the same for made ones and accounts."""
    return BEGINNING + datetime.timedelta(weeks=(state.now() - BEGINNING).days // 7)


def lives_given(state, player: int) -> tuple:
    """To others in the team, by a made one: in all, and this week."""
    kindness, days = random.Random(player).random() ** 3 * 2, days_since(state)
    return 5 + int(kindness * min(days, 60)), int(kindness * (days % 7))


def country_of(state, player: int) -> str:
    """Its name."""
    if is_made(player):
        code = state.db.execute("SELECT country FROM person WHERE id = ?", (player,)).fetchone()["country"]
        return COUNTRIES[code][0]
    row = state.db.execute("SELECT country FROM standing WHERE player = ?", (player,)).fetchone()
    return row["country"] if row else ""


def note(call, **said) -> None:
    """What an account's game has told: level=, country=. Others are shown it, so a level is one that there may be."""
    if "level" in said:
        said["level"] = max(0, min(said["level"], HIGHEST_LEVEL))
    call.db.execute("INSERT OR IGNORE INTO standing (player) VALUES (?)", (call.player,))
    for field, value in said.items():
        call.db.execute("UPDATE standing SET %s = ? WHERE player = ?" % field, (value, call.player))


def profiles(db, ids) -> list:
    """Of those that there are."""
    marks = ",".join("?" * len(ids))
    rows = db.execute(
        "SELECT id, fullname, avatar_id, avatar_url FROM player WHERE id IN (%s) "
        "UNION ALL SELECT id, fullname, avatar_id, '' FROM person WHERE id IN (%s)" % (marks, marks), [*ids, *ids]
    )
    return [dict(row) for row in rows]


def get_list(call) -> dict:
    ids = [int(number) for number in call.body["user_ids"]][:MOST_ASKED_FOR]
    return {str(row["id"]): row for row in profiles(call.db, ids)}


def get_random(call) -> list:
    """Some to play against, never the player."""
    count = max(0, min(int(call.body["limit"]), 50))
    return profiles(call.db, random.sample(range(FIRST, FIRST + COUNT), count))


def add(app) -> None:
    make_people(app["state"].db)
    answer(app, "/player/user_info_get_list", get_list)
    answer(app, "/player/get_random_user", get_random)
