"""Teams: who is in them, who leads them, and who may do what. The game asks; the rules are here, whatever it sends.

Thirty teams of made people are there from the start (see people.py). While the server is alive they let in who asks, and some
people look for a team themselves. Other families hear of what happens in a team:

    team.listeners.append(heard)     # def heard(state, team, player, what): joined, left, removed, role or edited
"""

import contextlib
import json
import random
import sqlite3

from aiohttp import web

from calls import Refused, answer, not_too_often, text_of, while_alive
from families import people, realtime
from families.player import is_seen, number_of
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS team (
  team_id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, description TEXT NOT NULL, type INTEGER NOT NULL,
  frame INTEGER NOT NULL, icon INTEGER NOT NULL, frame_color INTEGER NOT NULL, icon_color INTEGER NOT NULL,
  require_level INTEGER NOT NULL, league INTEGER NOT NULL DEFAULT 0, score INTEGER NOT NULL DEFAULT 0,
  time_created TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS team_member (
  player INTEGER PRIMARY KEY, team INTEGER NOT NULL, role INTEGER NOT NULL, time_join TEXT NOT NULL,
  heart_point INTEGER NOT NULL DEFAULT 0,  -- lives given to others
  boost_point INTEGER NOT NULL DEFAULT 0, boost_week INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS team_member_team ON team_member (team);
CREATE TABLE IF NOT EXISTS team_help (player INTEGER NOT NULL, time TEXT NOT NULL);  -- each of these lives, for a week
CREATE INDEX IF NOT EXISTS team_help_player ON team_help (player, time);
CREATE TABLE IF NOT EXISTS team_request (
  player INTEGER NOT NULL, team INTEGER NOT NULL, time TEXT NOT NULL, PRIMARY KEY (player, team)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS team_news (player INTEGER NOT NULL, news TEXT NOT NULL);  -- until the player is there to hear it
"""

PUBLIC, PRIVATE = 0, 1
OWNER, EDITOR, MEMBER = 999, 888, 1
MOST_MEMBERS, MOST_EDITORS, MOST_REQUESTS = 30, 3, 50
NAME_LENGTH, DESCRIPTION_LENGTH = (3, 15), 60
EDITOR_LIMIT, TEAM_FULL, LEVEL_REQUIRED = 1003, 1004, 1005
LIST_LENGTH = 50
PACE = 5  # seconds between two looks at what the made ones do

listeners = []
before_end = []  # called with state while the last member is still there


def tell_all(state, team: int, player: int, what: str) -> None:
    for listener in listeners:
        listener(state, team, player, what)


# --- looking things up


def member(db, player: int):
    """{team, role, ...}, or None for who is in no team."""
    return db.execute("SELECT * FROM team_member WHERE player = ?", (player,)).fetchone()


def members(db, team: int) -> list:
    return db.execute("SELECT * FROM team_member WHERE team = ? ORDER BY time_join, player", (team,)).fetchall()


def find(db, team: int):
    row = db.execute("SELECT * FROM team WHERE team_id = ?", (int(team),)).fetchone()
    if not row:
        raise Refused(msg="there is no such team")
    return row


def describe_member(state, row) -> dict:
    player = row["player"]
    is_here, last = people.presence(state, player)
    record = {key: row[key] for key in ("role", "time_join", "heart_point", "boost_point", "boost_week")}
    since = max(time_text(people.week_of(state)), row["time_join"])
    record["heart_week"] = state.db.execute("SELECT COUNT(*) FROM team_help WHERE player = ? AND time >= ?", (player, since)).fetchone()[0]
    if people.is_made(player):
        in_all, in_week = people.lives_given(state, player)
        record["heart_point"] += in_all
        record["heart_week"] += in_week
    return {
        "player_id": player,
        "team_id": row["team"],
        "level": people.level_of(state, player),
        "last_online": last or row["time_join"],
        "is_online": int(is_here),
        **record,
    }


def describe(state, row, those=None) -> dict:
    """The team as the game knows it."""
    if those is None:
        those = [describe_member(state, each) for each in members(state.db, row["team_id"])]
    leader = next((each["player_id"] for each in those if each["role"] == OWNER), 0)
    return {
        **{key: row[key] for key in ("team_id", "name", "description", "type", "require_level", "league", "time_created")},
        "avatar": {key: row[key] for key in ("frame", "icon", "frame_color", "icon_color")},
        "leader_id": leader,
        "member": len(those),
        "score": row["score"] + 10 * sum(each["level"] for each in those),
        "help_heart": sum(each["heart_week"] for each in those),
        "help_boost": sum(each["boost_week"] for each in those),
    }


def note_help(state, player: int) -> None:
    state.db.execute("UPDATE team_member SET heart_point = heart_point + 1 WHERE player = ?", (player,))
    state.db.execute("DELETE FROM team_help WHERE time < ?", (time_text(people.week_of(state)),))
    state.db.execute("INSERT INTO team_help VALUES (?, ?)", (player, time_text(state.now())))


def describe_whole(state, row) -> dict:
    those = [describe_member(state, each) for each in members(state.db, row["team_id"])]
    return {"team_info": describe(state, row, those), "member_info": those}


def describe_asker(state, player: int, team: int, time: str) -> dict:
    return {"player_id": player, "team_id": team, "time_join": time, "level": people.level_of(state, player)}


# --- what the callers may do


def own_team(call, *roles):
    """The caller's record, if the request is about the caller's team and the role allows it."""
    me = member(call.db, call.player)
    if not me or me["team"] != int(call.body["team_id"]):
        raise Refused(msg="that is another team")
    if roles and me["role"] not in roles:
        raise Refused(msg="the role does not allow it")
    return me


def other_member(call):
    other = member(call.db, int(call.body["member_id"]))
    if not other or other["team"] != int(call.body["team_id"]) or other["player"] == call.player:
        raise Refused(msg="no other member")
    return other


def read_form(body) -> dict:
    name, description = " ".join(str(body["name"]).split()), " ".join(str(body["description"]).split())
    length = len(name.encode("utf-16-le")) // 2
    allowed = all(letter.isalnum() or letter in " `~'<>,?-_.:;" for letter in name)
    allowed = allowed and all(letter.isalnum() or letter in " `~'<>,?-_.:;!()[]" for letter in description)
    if not NAME_LENGTH[0] <= length <= NAME_LENGTH[1] or len(description) > DESCRIPTION_LENGTH or not allowed or not is_seen(name):
        raise Refused(msg="not a name for a team")
    emblem = {key: number_of(body["avatar"][key]) for key in ("frame", "icon", "frame_color", "icon_color")}
    if body["type"] not in (PUBLIC, PRIVATE):
        raise ValueError("type")
    level = max(0, min(int(body["require_level"]), 9999))
    return {"name": name, "description": description, "type": body["type"], "require_level": level, **emblem}


# --- changes


def enter(state, team: int, player: int, role: int = MEMBER) -> None:
    db = state.db
    if db.execute("SELECT COUNT(*) FROM team_member WHERE team = ?", (team,)).fetchone()[0] >= MOST_MEMBERS:
        raise Refused(TEAM_FULL)
    try:
        db.execute(
            "INSERT INTO team_member (player, team, role, time_join) VALUES (?, ?, ?, ?)",
            (player, team, role, time_text(state.now())),
        )
    except sqlite3.IntegrityError:
        raise Refused(msg="already in a team") from None
    db.execute("DELETE FROM team_request WHERE player = ?", (player,))
    tell_all(state, team, player, "joined")


def set_role(db, player: int, role: int) -> None:
    db.execute("UPDATE team_member SET role = ? WHERE player = ?", (role, player))


def go_out(state, row, what: str) -> None:
    """A team is never without a leader, and ends with its last member."""
    team = row["team"]
    if len(members(state.db, team)) == 1:
        for settle in before_end:
            settle(state)
    state.db.execute("DELETE FROM team_member WHERE player = ?", (row["player"],))
    rest, heir = members(state.db, team), 0
    if not rest:
        state.db.execute("DELETE FROM team WHERE team_id = ?", (team,))
        state.db.execute("DELETE FROM team_request WHERE team = ?", (team,))
    elif row["role"] == OWNER:
        heir = max(rest, key=lambda each: each["role"])["player"]
        set_role(state.db, heir, OWNER)
    tell_all(state, team, row["player"], what)
    if heir:
        tell_all(state, team, heir, "role")


def send_news(state, player: int) -> None:
    if realtime.is_online(state, player):
        for row in state.db.execute("DELETE FROM team_news WHERE player = ? RETURNING news", (player,)).fetchall():
            realtime.tell(state, [player], "team_news", {"success": 1, "msg": "", "data": json.loads(row["news"])})


def tell_news(state, team: int, player: int, what: str) -> None:
    """That a team doesn't want the player: "removed" or "refused"."""
    if not people.is_made(player):
        news = json.dumps({"what": what, "team": find(state.db, team)["name"]})
        state.db.execute("INSERT INTO team_news VALUES (?, ?)", (player, news))
        send_news(state, player)


def refuse(state, team: int, player: int) -> None:
    if state.db.execute("DELETE FROM team_request WHERE team = ? AND player = ?", (team, player)).rowcount:
        tell_news(state, team, player, "refused")


def ask_to_enter(state, team, player: int) -> None:
    count = state.db.execute("SELECT COUNT(*) FROM team_request WHERE team = ?", (team["team_id"],)).fetchone()[0]
    if count >= MOST_REQUESTS:
        raise Refused(msg="too many ask already")
    state.db.execute(
        "INSERT OR IGNORE INTO team_request VALUES (?, ?, ?)", (player, team["team_id"], time_text(state.now()))
    )


def let_in(state, team: int, player: int) -> None:
    asked = state.db.execute("DELETE FROM team_request WHERE team = ? AND player = ?", (team, player)).rowcount
    if not asked:
        raise Refused(msg="nobody of that number asks any more")
    enter(state, team, player)
    realtime.tell(state, [player], "join_team_request_result", {"success": 1, "msg": ""})


# --- requests


def create(call) -> dict:
    form = read_form(call.body)
    if member(call.db, call.player):
        raise Refused(msg="already in a team")
    form["time_created"] = time_text(call.state.now())
    team = call.db.execute(
        "INSERT INTO team (%s) VALUES (%s)" % (", ".join(form), ", ".join("?" * len(form))), list(form.values())
    ).lastrowid
    enter(call.state, team, call.player, OWNER)
    return {"team_id": team}


def join(call) -> None:
    level = int(call.body["level"])
    people.note(call, level=level)
    team, mine = find(call.db, call.body["team_id"]), member(call.db, call.player)
    # Who changes teams says which one to leave for it, and keeps that if there is no way in.
    if mine and (mine["team"] != call.body.get("leave_team_id") or mine["team"] == team["team_id"] or team["type"] == PRIVATE):
        raise Refused(msg="already in a team")
    if level < team["require_level"]:
        raise Refused(LEVEL_REQUIRED)
    if len(members(call.db, team["team_id"])) >= MOST_MEMBERS:
        raise Refused(TEAM_FULL)
    if team["type"] == PRIVATE:
        ask_to_enter(call.state, team, call.player)
    else:
        not_too_often(call, "join")
        if mine:
            go_out(call.state, mine, "left")
        enter(call.state, team["team_id"], call.player)


def get_team_info(call) -> dict:
    return describe_whole(call.state, find(call.db, call.body["team_id"]))


def get_my_team(call) -> dict:
    me = member(call.db, call.player)
    return describe_whole(call.state, find(call.db, me["team"])) if me else {}


def leave(call) -> None:
    go_out(call.state, own_team(call), "left")


def edit(call) -> None:
    me, form = own_team(call, OWNER), read_form(call.body)
    fields = ", ".join("%s = ?" % key for key in form)
    call.db.execute("UPDATE team SET %s WHERE team_id = ?" % fields, [*form.values(), me["team"]])
    tell_all(call.state, me["team"], call.player, "edited")


def change_role(call) -> None:
    me, other, role = own_team(call, OWNER), other_member(call), call.body["new_role"]
    if role not in (OWNER, EDITOR, MEMBER) or (role == OWNER and other["role"] != EDITOR):
        raise Refused(msg="that cannot be")
    editors = [each for each in members(call.db, me["team"]) if each["role"] == EDITOR and each != other]
    if role == EDITOR and len(editors) >= MOST_EDITORS:
        raise Refused(EDITOR_LIMIT)
    set_role(call.db, other["player"], role)
    if role == OWNER:
        set_role(call.db, call.player, EDITOR)  # in the place that has just become free
    tell_all(call.state, me["team"], other["player"], "role")


def kick(call) -> None:
    me, other = own_team(call, OWNER, EDITOR), other_member(call)
    if other["role"] >= me["role"]:
        raise Refused(msg="the role does not allow it")
    go_out(call.state, other, "removed")
    tell_news(call.state, me["team"], other["player"], "removed")


def list_request(call) -> dict:
    me = own_team(call)
    rows = call.db.execute("SELECT * FROM team_request WHERE team = ? ORDER BY time", (me["team"],))
    return {"request_info": [describe_asker(call.state, row["player"], row["team"], row["time"]) for row in rows]}


def accept(call) -> None:
    let_in(call.state, own_team(call, OWNER, EDITOR)["team"], int(call.body["member_id"]))


def reject(call) -> None:
    refuse(call.state, own_team(call, OWNER, EDITOR)["team"], int(call.body["member_id"]))


def list_request_me(call) -> dict:
    rows = call.db.execute(
        "SELECT team.* FROM team JOIN team_request ON team = team_id WHERE player = ?", (call.player,)
    ).fetchall()
    return {"list_request": [describe(call.state, row) for row in rows]}


def cancel_request_me(call) -> None:
    call.db.execute("DELETE FROM team_request WHERE team = ? AND player = ?", (int(call.body["team_id"]), call.player))


def all_teams(state) -> list:
    return [describe(state, row) for row in state.db.execute("SELECT * FROM team").fetchall()]


def country_of_team(state, team: dict) -> str:
    return people.country_of(state, team["leader_id"])


def suggest(call) -> dict:
    """Those that the player may join, with some company in them; the player's own country first."""
    level = int(call.body["level"])
    people.note(call, level=level)
    at_home = people.COUNTRIES.get(call.body["country"].upper(), ("",))[0]
    mine = member(call.db, call.player)
    fit = [
        team for team in all_teams(call.state)
        if team["member"] < MOST_MEMBERS and team["require_level"] <= level and not (mine and mine["team"] == team["team_id"])
    ]
    fit.sort(key=lambda team: (country_of_team(call.state, team) != at_home, -team["member"]))
    return {"list_team": fit[:20]}


def search(call) -> dict:
    wanted = " ".join(str(call.body["name"]).split()).casefold()
    found = [team for team in all_teams(call.state) if wanted in team["name"].casefold()] if wanted else []
    found.sort(key=lambda team: (not team["name"].casefold().startswith(wanted), -team["member"]))
    return {"list_team": found[:LIST_LENGTH]}


def is_wanted(call, country: str) -> bool:
    return call.body["top_type"] != "country" or country == call.body["country"]


def top_team(call) -> dict:
    people.note(call, country=text_of(call.body["country"], people.LONGEST_COUNTRY))
    teams = [team for team in all_teams(call.state) if is_wanted(call, country_of_team(call.state, team))]
    return {"list_team": sorted(teams, key=lambda team: -team["score"])[:LIST_LENGTH]}


def top_player(call) -> dict:
    state = call.state
    people.note(call, country=text_of(call.body["country"], people.LONGEST_COUNTRY))
    players = [row[0] for row in call.db.execute("SELECT id FROM person UNION SELECT player FROM standing WHERE level > 0")]
    found = []
    for player in players:
        country, row = people.country_of(state, player), member(call.db, player)
        if is_wanted(call, country):
            team = describe_member(state, row) if row else {"team_id": 0, "heart_point": 0, "role": MEMBER}
            place = {key: team[key] for key in ("team_id", "heart_point", "role")}
            found.append({"user_id": player, "level": people.level_of(state, player), "country": country, **place})
    return {"list_player": sorted(found, key=lambda each: (-each["level"], -each["heart_point"]))[:LIST_LENGTH]}


def get_team_info_list(call) -> dict:
    ids = [int(number) for number in call.body["team_ids"]][:500]
    rows = call.db.execute("SELECT * FROM team WHERE team_id IN (%s)" % ",".join("?" * len(ids)), ids).fetchall()
    return {"team_list": {str(row["team_id"]): describe(call.state, row) for row in rows}}


# --- the made ones

TEAMS = (
    "Sunny Side Up|Eggs, toast and good company.", "Bếp Nhà Mình|Vui là chính, giúp nhau là mười.", "Noodle Nation|Slurp loudly.",
    "Midnight Snack|For those who cook when others sleep.", "Spice Squad|Hot, hotter, hottest.", "The Whisk Crew|We share lives every day.",
    "Phở Ever|Ghé chơi rồi ở lại luôn nhé.", "Sopa Boa|Todos são bem-vindos.", "Butter Late|Better than never.", "Grill Power|Daily players, please.",
    "Cà Phê Sáng|Sáng nào cũng có mặt.", "Wok Stars|Win together.", "Pancake Club|Stacks on stacks.", "Küchenfreunde|Gemeinsam kochen.", "Rice Is Nice|",
    "Bon Appétit|Pour les gourmands.", "Sweet Tooth|Desserts first.", "Hot Plates|Careful.", "Curry Up|No time to lose.", "Thyme Out|Relaxed team.",
    "Sushi Rollers|Let the good times roll.", "Salt and Pepper|Just the two of us, and some friends.", "Taco Tuesday|Every day is Tuesday.", "Oven Mitts|",
    "Lemon Squad|Fresh.", "Soup Opera|Drama free.", "Little Forks|New players welcome.", "Dough Joe|", "Table for Two|", "Crumbs|Small but happy.",
)
SIZES = (30, 18, 14, 12, 10, 9, 8, 8, 7, 7, 6, 6, 6, 5, 5, 5, 5, 4, 4, 4, 4, 3, 3, 3, 3, 3, 2, 2, 2, 2)
FRAMES, ICONS = 12, 30
COLOURS = (1, 2, 5, 6, 9, 10, 13, 14, 17, 18, 21, 22, 25, 26)  # the strong shades


def make_teams(state) -> None:
    """Once for each database. What is left of the people looks for a team."""
    db = state.db
    if db.execute("SELECT 1 FROM sqlite_sequence WHERE name = 'team'").fetchone():
        return
    dice = random.Random(11)
    free = list(range(people.FIRST, people.FIRST + people.COUNT))
    founded = time_text(people.BEGINNING)
    for number, (text, size) in enumerate(zip(TEAMS, SIZES)):
        name, description = text.split("|")
        team = db.execute(
            "INSERT INTO team (name, description, type, frame, icon, frame_color, icon_color, require_level, league, score, "
            "time_created) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            (name, description, int(number % 4 == 3), dice.randint(1, FRAMES), number % ICONS + 1, 3, dice.choice(COLOURS),
             dice.choice((20, 20, 20, 25, 30, 40)), max(0, 4 - number // 4), dice.randint(0, 400) * size, founded),
        ).lastrowid
        # A team finds its people in its leader's country first.
        leader = free.pop(dice.randrange(len(free)))
        home = people.country_of(state, leader)
        dice.shuffle(free)
        free.sort(key=lambda player: people.country_of(state, player) != home)
        those = [leader] + [free.pop(0) for _ in range(size - 1)]
        for place, player in enumerate(those):
            role = OWNER if place == 0 else EDITOR if place <= min(3, size // 5) else MEMBER
            db.execute(
                "INSERT INTO team_member (player, team, role, time_join) VALUES (?, ?, ?, ?)", (player, team, role, founded)
            )


def seconds_since(state, time: str) -> float:
    now = time_text(state.now())
    return state.db.execute(
        "SELECT (julianday(replace(?, '/', '-')) - julianday(replace(?, '/', '-'))) * 86400", (now, time)
    ).fetchone()[0]


def decide(state) -> None:
    """Made leaders let in who has asked for a while; now and then one says no."""
    for row in state.db.execute("SELECT * FROM team_request").fetchall():
        leader = next((each["player"] for each in members(state.db, row["team"]) if each["role"] == OWNER), 0)
        dice = random.Random("%d %d %s" % (row["player"], row["team"], row["time"]))
        if not people.is_made(leader) or seconds_since(state, row["time"]) < dice.randint(15, 70):
            continue
        try:
            if dice.random() < 0.1:
                raise Refused()
            let_in(state, row["team"], row["player"])
        except Refused:
            refuse(state, row["team"], row["player"])


def look_for_team(state) -> None:
    """Somebody without a team finds one that accounts have founded. The larger it is, the rarer."""
    rows = state.db.execute(
        "SELECT team.*, COUNT(*) AS size FROM team JOIN team_member ON team = team_id "
        "GROUP BY team_id HAVING SUM(role = ? AND player < ?) > 0", (OWNER, people.FIRST)
    ).fetchall()
    free = [row[0] for row in state.db.execute("SELECT id FROM person WHERE id NOT IN (SELECT player FROM team_member)")]
    for team in rows:
        if free and team["size"] < 8 and random.random() < 0.03 / team["size"]:
            player = free.pop(random.randrange(len(free)))
            if people.level_of(state, player) < team["require_level"]:
                continue
            with contextlib.suppress(Refused):  # there is no room just now
                ask_to_enter(state, team, player) if team["type"] == PRIVATE else enter(state, team["team_id"], player)


def tell_presence(state, player: int, is_here: bool) -> None:
    """To the others in the team."""
    if is_here:
        send_news(state, player)
    me = member(state.db, player)
    if me:
        change = {"id": player, "is_online": int(is_here), "last_online": people.presence(state, player)[1]}
        others = [each["player"] for each in members(state.db, me["team"]) if each["player"] != player]
        realtime.tell(state, others, "team_member_online_change_result", {"success": 1, "msg": "", "data": {"user_change": change}})


was_here = {}  # made ones, when they were last looked at


def live(state) -> None:
    decide(state)
    look_for_team(state)
    # Only where somebody can see it.
    for row in state.db.execute(
        "SELECT player FROM team_member WHERE player >= ? AND team IN (SELECT team FROM team_member WHERE player < ?)",
        (people.FIRST, people.FIRST),
    ).fetchall():
        is_here = people.presence(state, row["player"])[0]
        if was_here.setdefault(row["player"], is_here) != is_here:
            was_here[row["player"]] = is_here
            tell_presence(state, row["player"], is_here)


def add(app: web.Application) -> None:
    make_teams(app["state"])
    app["state"].realtime.listeners.append(tell_presence)
    while_alive(app, PACE, live)
    for path, handler in {
        "search": search, "create": create, "join": join, "get_team_info": get_team_info, "get_my_team": get_my_team,
        "leave": leave, "edit": edit, "change_role": change_role, "list_request": list_request, "accept_request": accept,
        "reject_request": reject, "kick_member": kick, "suggest_team": suggest, "top_team": top_team, "top_player": top_player,
        "list_request_me": list_request_me, "cancel_request_me": cancel_request_me, "get_team_info_list": get_team_info_list,
    }.items():
        answer(app, "/team/" + path, handler)
