"""The events with a board: the replay race, the hotel tournament and the endless challenge. Players win points while one runs;
then whoever has some may claim what the rank is worth. boards.json says what a tournament or a challenge counts, and what can be won.

Everybody who plays the replay race or the endless challenge is on one board, which is given in pages. A tournament puts players
into groups. The made people (see people.py) win points whenever they play: all of it follows from the clock, so nothing runs for them.

A game may not know whether its points have arrived. Then the next points come with the same time stamp and with the old ones
among them; what was counted under that stamp is not counted again, whatever other devices have sent in between.

POST /control {"boards": {"replay": 100000}} puts so many more accounts with points on the board of the event that is shown.
"""

import bisect
import functools
import hashlib
import json
import os
import pathlib
import random

from calls import Refused, answer
from families import events, people, save
from families.save import has_gift
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS board_score (
  event INTEGER NOT NULL, player INTEGER NOT NULL, best INTEGER NOT NULL DEFAULT 0, total INTEGER NOT NULL DEFAULT 0,
  part INTEGER NOT NULL DEFAULT 0,  -- the group of a tournament
  joined INTEGER NOT NULL DEFAULT 0, restaurant INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (event, player)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS board_best ON board_score (event, best DESC, player);
CREATE INDEX IF NOT EXISTS board_total ON board_score (event, total DESC, player);
CREATE INDEX IF NOT EXISTS board_player ON board_score (player);
CREATE TABLE IF NOT EXISTS board_sending (  -- what was counted under a time stamp
  event INTEGER NOT NULL, player INTEGER NOT NULL, stamp TEXT NOT NULL, score INTEGER NOT NULL, wins INTEGER NOT NULL,
  PRIMARY KEY (event, player, stamp)) WITHOUT ROWID;
"""

SETTINGS = json.loads((pathlib.Path(__file__).parent.parent / "boards.json").read_text())
SALT = os.environ.get("SCORE_SALT", "Xw61mQze")  # the game is built with the same
PAGE = 30
GROUP, GROUP_ACCOUNTS = 50, 25  # of a tournament, and how many of them are accounts
QUICKEST = 20  # seconds in which a level can be won
LONGEST_STAMP = 32
BOARDS = {0: "best", 1: "total"}


# --- the events


def run_of(call, kind: str) -> events.Run:
    run = events.find(call.state, kind, int(call.body["event_id"]))
    if not run:
        raise Refused(msg="no such event")
    return run


def counts(kind: str, run: events.Run) -> int:
    """What an event counts, as the game numbers it; 0 for the replay race."""
    turns = SETTINGS[kind].get("count_by", [0])
    return turns[run.id % len(turns)]


def describe(kind: str, run: events.Run) -> dict:
    window = {key: time_text(value) for key, value in (("time_from", run.start), ("time_to", run.end))}
    if kind != "tournament":
        return {"id": run.id, **window, "show_from": window["time_from"], "show_to": time_text(run.shown), "count_by": counts(kind, run)}
    by = counts(kind, run)
    return {
        "id": run.id, **window, "time_show_from": window["time_from"], "time_show_to": time_text(run.shown), "count_by": by,
        "join_require": SETTINGS[kind]["join_require"][str(by)], "join_reward": SETTINGS[kind]["join_reward"],
    }


# --- the made people


@functools.lru_cache(maxsize=4096)
def wins(kind: str, by: int, event: int, start, end, player: int) -> tuple:
    """When a made one finishes levels or runs during an event, and what each is worth."""
    dice = random.Random("board %d %d" % (event, player))
    if dice.random() < 0.3:
        return (), ()  # does not care for this one
    span = {"tournament": "level", "endless": "run"}.get(kind)
    low, high = SETTINGS[kind][span][str(by)] if span else (1, 2)
    skill, pause = dice.random(), 180 + 600 * dice.random() ** 0.5  # seconds from one to the next
    times, points = [], []
    for days in range(-1, (end - start).days + 2):
        for begin, stop in people.sittings(player, start.replace(hour=0, minute=0, second=0) + people.datetime.timedelta(days=days)):
            for _ in range(int((stop - begin).total_seconds() / pause)):
                begin += people.datetime.timedelta(seconds=pause)
                if start <= begin < end:
                    times.append(begin)
                    points.append(int(low + (high - low) * (0.6 * skill + 0.4 * dice.random()) + 0.5))
    order = sorted(range(len(times)), key=times.__getitem__)
    return tuple(times[i] for i in order), tuple(points[i] for i in order)


def made_score(state, kind: str, run: events.Run, player: int, column: str) -> int:
    times, points = wins(kind, counts(kind, run), run.id, run.start, run.end, player)
    done = points[: bisect.bisect_right(times, people.now(state))]
    return max(done, default=0) if column == "best" else sum(done)


def made_board(state, kind: str, run: events.Run, column: str, players=None) -> list:
    """(points, player) of those who have some, the best first."""
    players = players or range(people.FIRST, people.FIRST + people.COUNT)
    found = [(made_score(state, kind, run, player, column), player) for player in players]
    return sorted((each for each in found if each[0]), key=lambda each: (-each[0], each[1]))


# --- the board


def page_of(state, kind: str, run: events.Run, column: str, page: int) -> list:
    made, first = made_board(state, kind, run, column), page * PAGE
    # No account stands further down than its place among accounts and all made ones above it.
    skipped = max(0, first - len(made))
    rows = state.db.execute(
        "SELECT player, %s AS score FROM board_score WHERE event = ? AND %s > 0 ORDER BY %s DESC, player LIMIT ? OFFSET ?"
        % (column, column, column), (run.id, PAGE + len(made), skipped),
    ).fetchall()
    board = [(-row["score"], row["player"]) for row in rows]
    above = [(-score, player) for score, player in made]
    if board and skipped:
        passed = bisect.bisect_left(above, board[0])
        above, skipped = above[passed:], skipped + passed
    board = sorted(board + above)[first - skipped :][:PAGE]
    return [{"user_id": player, "rank_id": first + place + 1, "score": -score} for place, (score, player) in enumerate(board)]


def rank_of(state, kind: str, run: events.Run, column: str, player: int, score: int) -> int:
    if not score:
        return 0
    row = state.db.execute(
        "SELECT (SELECT count(*) FROM board_score WHERE event = :event AND {0} > :score) + "
        "(SELECT count(*) FROM board_score WHERE event = :event AND {0} = :score AND player < :player) AS above".format(column),
        {"event": run.id, "score": score, "player": player},
    ).fetchone()
    return 1 + row["above"] + bisect.bisect_left([(-s, p) for s, p in made_board(state, kind, run, column)], (-score, player))


def record(call, run: events.Run) -> dict:
    row = call.db.execute("SELECT * FROM board_score WHERE event = ? AND player = ?", (run.id, call.player)).fetchone()
    return dict(row) if row else {"best": 0, "total": 0, "part": 0, "joined": 0, "restaurant": 0}


def note(call, run: events.Run, **fields) -> None:
    if not call.db.execute("SELECT 1 FROM board_score WHERE event = ? AND player = ?", (run.id, call.player)).fetchone():
        there = call.db.execute("SELECT count(*) FROM board_score WHERE event = ?", (run.id,)).fetchone()[0]
        call.db.execute("INSERT INTO board_score (event, player, part) VALUES (?, ?, ?)", (run.id, call.player, there // GROUP_ACCOUNTS))
    marks = ", ".join("%s = ?" % field for field in fields)
    call.db.execute("UPDATE board_score SET %s WHERE event = ? AND player = ?" % marks, (*fields.values(), run.id, call.player))


# --- requests


def gift(run_id: int, level: int = 0) -> str:
    """As the game notes it in the saved game."""
    return "board%d" % run_id + ("_%d" % level if level else "")


def get_current(call, kind: str) -> dict:
    run = events.current(call.state, kind)
    return describe(kind, run) if run else {}


def get_event_info(call, kind: str) -> dict:
    return describe(kind, run_of(call, kind))


def get_me(call, kind: str) -> dict:
    run = run_of(call, kind)
    mine = record(call, run)
    if kind == "tournament":
        return {"score": mine["total"], "group_id": mine["part"], "is_unlocked": int(has_gift(call, gift(run.id, 1)))}
    level, taken = 0, save.read(call, "cr_i")
    while taken.get(gift(run.id, level + 1)) == 1:
        level += 1
    return {
        "rest_id": mine["restaurant"], "level_me": level, "total_score": mine["total"], "best_score": mine["best"],
        "total_rank": rank_of(call.state, kind, run, "total", call.player, mine["total"]),
        "best_rank": rank_of(call.state, kind, run, "best", call.player, mine["best"]),
    }


def get_leaderboard(call, kind: str) -> list:
    run = run_of(call, kind)
    if kind != "tournament":
        return page_of(call.state, kind, run, BOARDS[int(call.body.get("rank_type", 1))], max(0, int(call.body["page"])))
    part = record(call, run)["part"]
    rows = call.db.execute(
        "SELECT player, total FROM board_score WHERE event = ? AND part = ? AND (joined OR player = ?) AND total > 0",
        (run.id, part, call.player),
    ).fetchall()
    company = random.Random("group %d %d" % (run.id, part)).sample(range(people.FIRST, people.FIRST + people.COUNT), GROUP - GROUP_ACCOUNTS)
    board = made_board(call.state, kind, run, "total", company) + [(row["total"], row["player"]) for row in rows]
    board.sort(key=lambda each: (-each[0], each[1]))
    return [{"user_id": player, "score": score} for score, player in board]


def waiting(call, kind: str) -> list:
    """The events that are over and whose reward is not in the player's saved game."""
    rows = call.db.execute("SELECT event, joined FROM board_score WHERE player = ? AND total > 0 ORDER BY event", (call.player,)).fetchall()
    found = []
    for row in rows:
        run = events.find(call.state, kind, row["event"])
        is_due = run and run.end <= call.state.now() and (row["joined"] or kind != "tournament")
        if is_due and not has_gift(call, gift(run.id)):
            found.append(run.id)
    return found


def best_run(body: dict, added: int, runs: int) -> int:
    """Of runs that come together the game names the best; without that, it was as good as their average."""
    if runs <= 1:
        return added
    return min(int(body.get("score_best") or added // runs), added)


def add_score(call, kind: str) -> None:
    body, run = call.body, run_of(call, kind)
    score, won, stamp = int(body["score"]), int(body["score_win"]), str(body["t"])
    proof = "%s%d_%d_%d_%d_%s" % (SALT, run.id, call.player, score, won, stamp)
    if len(stamp) > LONGEST_STAMP or hashlib.md5(proof.encode()).hexdigest() != body["hash"]:
        raise Refused(msg="the hash is wrong")
    now = call.state.now()
    # What was won before the end may arrive after it, until it has been paid for.
    if now < run.start or has_gift(call, gift(run.id)):
        raise Refused(msg="the event does not run")
    mine = record(call, run)
    sending = (run.id, call.player, stamp)
    counted = call.db.execute("SELECT score, wins FROM board_sending WHERE event = ? AND player = ? AND stamp = ?", sending).fetchone()
    added, runs = (score - counted["score"], won - counted["wins"]) if counted else (score, won)
    most = SETTINGS[kind]["most"]
    most = most[str(counts(kind, run))] if isinstance(most, dict) else most
    levels = 10 + (min(now, run.end) - run.start).total_seconds() / QUICKEST
    if added < 0 or mine["total"] + added > most * levels:
        raise Refused(msg="nobody wins so much")
    note(call, run, total=mine["total"] + added, best=max(mine["best"], min(best_run(body, added, runs), most)))
    if added:
        call.db.execute("INSERT OR REPLACE INTO board_sending VALUES (?, ?, ?, ?, ?)", (*sending, score, won))


def claim_reward_event(call, kind: str) -> None:
    """Yes to whoever asks again before the rewards are saved: the first answer may have been lost."""
    if int(call.body["event_id"]) not in waiting(call, kind):
        raise Refused(msg="nothing to claim")


def claim_reward_me(call, kind: str) -> None:
    run, level = run_of(call, kind), int(call.body["level_me"])
    if has_gift(call, gift(run.id, level)) or not record(call, run)["total"]:
        raise Refused(msg="nothing to claim")


def get_reward_config(call, kind: str) -> list:
    run_of(call, kind)
    return [{"id": place + 1, "rank_type": 0, **band} for place, band in enumerate(SETTINGS[kind]["rewards"])]


def set_claim_unlock(call, kind: str) -> None:
    run = run_of(call, kind)
    if record(call, run)["total"] < describe(kind, run)["join_require"] or has_gift(call, gift(run.id, 1)):
        raise Refused(msg="nothing to claim")
    note(call, run, joined=1)


def set_rest_play(call, kind: str) -> None:
    note(call, run_of(call, kind), restaurant=int(call.body["rest_id"]))


def fill(state, wish: dict) -> None:
    dice = random.Random(1)
    for kind, count in wish.items():
        run = events.current(state, kind)
        scores = ((run.id, 10_000_000 + place, dice.randint(1, 2000)) for place in range(count))
        state.db.execute("BEGIN")
        state.db.executemany("INSERT OR REPLACE INTO board_score (event, player, total) VALUES (?, ?, ?)", scores)
        state.db.execute("COMMIT")


FAMILIES = {
    "replay": ("/event-replay/", [claim_reward_me]),
    "tournament": ("/event-ht/", [get_reward_config, set_claim_unlock]),
    "endless": ("/event-endless/", [claim_reward_me, set_rest_play]),
}


def add(app) -> None:
    app["state"].steering["boards"] = fill
    common = [get_current, get_event_info, get_me, get_leaderboard, add_score, claim_reward_event]
    for kind, (path, own) in FAMILIES.items():
        for handler in common + own:
            answer(app, path + handler.__name__, functools.partial(handler, kind=kind))
        answer(app, path + "get_reward_events", functools.partial(waiting, kind=kind))
