"""The teams' quest events: one a week, for six days. Members win points for their team; then the best of each league group rise,
the last go down, and whoever took part may claim a reward.

An event is known by its number, and everything about it follows from the clock and from what accounts have won. Once it is over,
each team's board is kept as it was: the leagues of the next event depend on it.
"""

import json
import random

from aiohttp import web

from calls import Refused, answer
from families import chat, events, people, team
from families.save import has_gift
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS quest_points (
  event INTEGER NOT NULL, player INTEGER NOT NULL, team INTEGER NOT NULL, score INTEGER NOT NULL,
  PRIMARY KEY (event, player, team)) WITHOUT ROWID;
-- Older databases have them here, for one team only.
CREATE TABLE IF NOT EXISTS quest_score (event INTEGER, player INTEGER, team INTEGER, score INTEGER);
INSERT OR IGNORE INTO quest_points SELECT event, player, team, score FROM quest_score;
DROP TABLE quest_score;
CREATE TABLE IF NOT EXISTS quest_claim (
  event INTEGER NOT NULL, player INTEGER NOT NULL, claim INTEGER NOT NULL, PRIMARY KEY (event, player, claim)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS quest_board (
  event INTEGER NOT NULL, team INTEGER NOT NULL, board TEXT NOT NULL, PRIMARY KEY (event, team)) WITHOUT ROWID;
"""

GROUP = 12
RISE, STAY = (5, 3, 3, 3, 3, 3, 0), (7, 5, 5, 5, 5, 5, 5)  # of each league, as in table_social
MOST_AT_ONCE, MOST_IN_ALL = 1000, 10000  # more than quests give to whoever plays all day
LEAGUE_RESULT = 8


def run_of(state, event: int) -> events.Run:
    return events.by_hand(state, "team_quest", event) or events.planned("team_quest", event)


def is_over(state, event: int) -> bool:
    return state.now() >= run_of(state, event).end


def made_score(state, event: int, player: int) -> int:
    """Of a made one, who wins points whenever they play."""
    run = run_of(state, event)
    if min(people.now(state), run.end) <= run.start:
        return 0
    passed = (min(people.now(state), run.end) - run.start) / (run.end - run.start)
    dice = random.Random("quest %d %d" % (event, player))
    wanted = int(dice.random() ** 2 * 60)
    return 5 * sum(dice.random() < passed for _ in range(wanted))


def member_scores(state, event: int, number: int) -> list:
    rows = state.db.execute("SELECT player, score FROM quest_points WHERE event = ? AND team = ?", (event, number))
    scores = {row["player"]: row["score"] for row in rows}
    roles = {}
    for each in team.members(state.db, number):
        roles[each["player"]] = each["role"]
        if people.is_made(each["player"]):
            scores[each["player"]] = made_score(state, event, each["player"])
    found = [{"user_id": player, "score": score, "role": roles.get(player, team.MEMBER)} for player, score in scores.items()]
    return sorted(found, key=lambda each: -each["score"])


def score_of(state, event: int, number: int) -> int:
    return sum(each["score"] for each in member_scores(state, event, number))


def make_board(state, event: int, number: int) -> dict:
    """The team among those that are nearest to its league."""
    mine = team.find(state.db, number)
    dice = random.Random("group %d %d" % (event, mine["league"]))
    others = [row for row in state.db.execute("SELECT * FROM team ORDER BY team_id").fetchall() if row["team_id"] != number]
    others = sorted(others, key=lambda row: (abs(row["league"] - mine["league"]), dice.random()))[: GROUP - 1]
    board = [
        {
            "team_id": row["team_id"], "name": row["name"], "score": score_of(state, event, row["team_id"]),
            "avatar": {key: row[key] for key in ("frame", "icon", "frame_color", "icon_color")},
        }
        for row in [mine, *others]
    ]
    board.sort(key=lambda each: -each["score"])
    for place, each in enumerate(board):
        each["rank"] = place + 1
    rank = next(each["rank"] for each in board if each["team_id"] == number)
    standing = {
        "event_id": event, "team_id": number, "league": mine["league"], "group_id": 1,
        "score": board[rank - 1]["score"], "result": result_of(mine["league"], rank),
    }
    return {"leaderboard": board, "team_score": standing}


def result_of(league: int, rank: int) -> str:
    return "UP" if rank <= RISE[league] else "KEEP" if rank <= RISE[league] + STAY[league] else "DOWN"


def settle(state) -> None:
    """Ends what is over: for each team that accounts took part in, once."""
    rows = state.db.execute(
        "SELECT DISTINCT event, team FROM quest_points WHERE (event, team) NOT IN (SELECT event, team FROM quest_board) "
        "AND team IN (SELECT team_id FROM team) ORDER BY event"
    ).fetchall()
    boards = [(row["event"], row["team"], make_board(state, row["event"], row["team"])) for row in rows if is_over(state, row["event"])]
    for event, number, board in boards:
        mine = board["team_score"]
        state.db.execute("INSERT INTO quest_board VALUES (?, ?, ?)", (event, number, json.dumps(board, ensure_ascii=False)))
        league = mine["league"] + {"UP": 1, "KEEP": 0, "DOWN": -1}[mine["result"]]
        state.db.execute("UPDATE team SET league = ? WHERE team_id = ?", (league, number))
        leader = next(each["player"] for each in team.members(state.db, number) if each["role"] == team.OWNER)
        rank = next(each["rank"] for each in board["leaderboard"] if each["team_id"] == number)
        result = {"league_status": mine["result"], "league_from": mine["league"], "league_to": league, "rank": rank}
        chat.post(state, number, leader, LEAGUE_RESULT, dataExt={"team_quest_result": result})


def team_in(call, event: int) -> int:
    """For which the player plays an event, or won the most points in it."""
    settle(call.state)
    row = call.db.execute(
        "SELECT team FROM quest_points JOIN quest_board USING (event, team) WHERE event = ? AND player = ? ORDER BY score DESC",
        (event, call.player),
    ).fetchone()
    if row:
        return row["team"]
    me = team.member(call.db, call.player)
    return me["team"] if me else 0


# --- requests


def get_current_event(call) -> dict:
    settle(call.state)
    run = events.current(call.state, "team_quest")
    if not run:
        return {}
    start, end = time_text(run.start), time_text(run.end)
    return {
        "id": run.id, "status": 1, "time_from": start, "time_to": end, "show_from": start, "show_to": time_text(run.shown),
        "time_will_reward": end,
    }


def is_new(call, event: int, claim: int) -> bool:
    """A claim is sent again when its answer was lost."""
    call.db.execute("DELETE FROM quest_claim WHERE event < ?", (event,))
    return call.db.execute("INSERT OR IGNORE INTO quest_claim VALUES (?, ?, ?)", (event, call.player, claim)).rowcount > 0


def add_score(call) -> dict:
    event, score = int(call.body["event_id"]), int(call.body["score"])
    me, run = team.member(call.db, call.player), events.current(call.state, "team_quest")
    if not me or not run or event != run.id or is_over(call.state, event) or score < 0:
        raise Refused(msg="no points for that")
    claim = int(call.body.get("claim", 0))
    if claim and not is_new(call, event, claim):
        return {}
    mine = "FROM quest_points WHERE event = ? AND player = ?"
    won = call.db.execute("SELECT TOTAL(score) " + mine, (event, call.player)).fetchone()[0]
    # Points stay with the team for which they were won: whoever changes teams begins anew.
    call.db.execute("DELETE " + mine + " AND team <> ? AND score = 0", (event, call.player, me["team"]))
    call.db.execute(
        "INSERT INTO quest_points VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET score = score + excluded.score",
        (event, call.player, me["team"], min(score, MOST_AT_ONCE, MOST_IN_ALL - int(won))),
    )
    return {}


def kept_board(call, event: int, number: int):
    row = call.db.execute("SELECT board FROM quest_board WHERE event = ? AND team = ?", (event, number)).fetchone()
    return json.loads(row["board"]) if row else None


def get_our(call) -> dict:
    event = int(call.body["event_id"])
    number = team_in(call, event)
    if not number:
        raise Refused(msg="in no team")
    board = kept_board(call, event, number)
    scores = {"team_member_score": member_scores(call.state, event, number)}
    return {**scores, "team_score": board["team_score"]} if board else scores


def get_rank(call) -> dict:
    event = int(call.body["event_id"])
    number = team_in(call, event)
    # What was won stays, also when the team has ended since.
    board = kept_board(call, event, number)
    if board or is_over(call.state, event):
        return board or {}
    if not call.db.execute("SELECT 1 FROM team WHERE team_id = ?", (number,)).fetchone():
        return {}
    board = make_board(call.state, event, number)
    board["team_score"]["result"] = ""  # still open
    return board


def waiting(call) -> list:
    """The events that are over and whose rewards are not in the player's saved game."""
    settle(call.state)
    rows = call.db.execute(
        "SELECT DISTINCT event FROM quest_points JOIN quest_board USING (event, team) WHERE player = ? ORDER BY event", (call.player,)
    ).fetchall()
    return [row["event"] for row in rows if not has_gift(call, "quest%d" % row["event"])]


def get_list_waiting_claim(call) -> dict:
    return {"list_reward_events": waiting(call)}


def claim(call) -> None:
    """Yes to whoever asks again before the rewards are saved: the first answer may have been lost."""
    if int(call.body["event_id"]) not in waiting(call):
        raise Refused(msg="nothing to claim")


def add(app: web.Application) -> None:
    team.before_end.append(settle)
    for path, handler in {
        "get_current_event": get_current_event, "add_score": add_score, "get_our": get_our, "get_rank": get_rank,
        "get_list_waiting_claim": get_list_waiting_claim, "claim": claim,
    }.items():
        answer(app, "/team-quest/" + path, handler)
