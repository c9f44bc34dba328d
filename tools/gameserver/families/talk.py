"""What the made people do in the chats of teams that accounts are in, while the server is alive: they say hello and a few words,
answer, help whoever asks for lives, and ask themselves now and then. Nobody talks who is not there.
"""

import contextlib
import random

from aiohttp import web

from calls import Refused, while_alive
from families import chat, people, team
from families.translate import LANGUAGES, SENTENCES
from state import time_text

PACE = 4  # seconds between two looks at all chats
LANGUAGE_OF = {"Vietnam": "VI", "Brazil": "PT", "Germany": "DE", "France": "FR"}
STICKERS = ((1, 1), (1, 3), (1, 6), (2, 1), (2, 4), (3, 1), (3, 2), (3, 5))  # category and number in table_chat


def say(state, number: int, player: int, occasion: str, moment=None) -> None:
    language = LANGUAGES.index(LANGUAGE_OF.get(people.country_of(state, player), "EN"))
    fields = {"msg": random.choice(SENTENCES[occasion]).split("|")[language]}
    chat.make(state, number, player, chat.TEXT, fields, moment) if moment else chat.post(state, number, player, chat.TEXT, **fields)


def remember(state, number: int) -> None:
    """What was said before the first account came."""
    if state.db.execute("SELECT 1 FROM chat WHERE team = ?", (number,)).fetchone():
        return
    made = [each["player"] for each in team.members(state.db, number) if people.is_made(each["player"])]
    if not made:
        return
    hours = sorted((random.uniform(0.5, 40) for _ in range(min(12, 2 * len(made)))), reverse=True)
    for passed in hours:
        moment = state.now() - people.datetime.timedelta(hours=passed)
        if random.random() < 0.2:
            category, sticker = random.choice(STICKERS)
            chat.make(state, number, random.choice(made), chat.STICKER, {"sticker_cate": category, "sticker_id": sticker}, moment)
        else:
            say(state, number, random.choice(made), random.choice(("hello", "chatter", "chatter", "chatter")), moment)


def hear(state, number: int, player: int, what: str) -> None:
    if state.is_alive and what == "joined" and not people.is_made(player):
        remember(state, number)


def seconds_since(state, message: dict) -> float:
    then = people.datetime.datetime.strptime(message["time_request"], "%Y/%m/%d %H:%M:%S")
    return (state.now().replace(tzinfo=None) - then).total_seconds()


def help_somebody(state, number: int, here: list, messages: list) -> None:
    """The first help comes within a minute or so, the last after many."""
    for message in messages:
        if message["request_type"] != chat.ASK_HEART or people.is_made(message["user_id"]):
            continue
        free = [player for player in here if player not in message["accepted_users"]]
        wait = 25 * 2.2 ** message["accepted_number"]
        if free and message["accepted_number"] < chat.MOST_HELPERS and random.random() < PACE / wait:
            chat.help_with_heart(state, number, message["request_id"], random.choice(free))


def talk(state, number: int, here: list, messages: list) -> None:
    last = messages[-1] if messages else None
    if last and not people.is_made(last["user_id"]) and 5 < seconds_since(state, last) < 90:
        occasion = {chat.JOINED: "welcome", chat.TEXT: "reply", chat.STICKER: "reply", chat.SENT_HEART: "thanks"}.get(last["request_type"])
        if occasion and random.random() < PACE / 30:
            say(state, number, random.choice(here), occasion)
    elif random.random() < PACE / 900:
        say(state, number, random.choice(here), "chatter")
    elif random.random() < PACE / 2400:
        category, sticker = random.choice(STICKERS)
        chat.post(state, number, random.choice(here), chat.STICKER, sticker_cate=category, sticker_id=sticker)


def ask(state, number: int, here: list, made: list, messages: list) -> None:
    """Soon somebody does, and soon after each help: quests want lives to be sent. Before that nobody joins in."""
    wait = 60
    if any(each["request_type"] == chat.ASK_HEART and people.is_made(each["user_id"]) and not each["accepted_users"] for each in messages):
        return
    free = [player for player in made if chat.ask_again_from(state, player) <= time_text(state.now())]
    # Few may be there, and each asks once an hour: then somebody else looks at the phone to ask.
    free = [player for player in free if player in here] or free
    if free and random.random() < PACE / wait:
        chat.ask_heart(state, number, random.choice(free))


def look_at(state, number: int) -> None:
    made = [each["player"] for each in team.members(state.db, number) if people.is_made(each["player"])]
    here = [player for player in made if people.presence(state, player)[0]]
    # A team in which everybody happens to be asleep still has somebody who looks at the phone.
    here = here or random.sample(made, min(1, len(made)))
    if not here:
        return
    rows = state.db.execute("SELECT * FROM chat WHERE team = ? ORDER BY id DESC LIMIT 40", (number,)).fetchall()
    messages = [chat.message_of(row) for row in reversed(rows)]
    help_somebody(state, number, here, messages)
    talk(state, number, here, messages)
    ask(state, number, here, made, messages)


def live(state) -> None:
    present = set(state.realtime.players.values())
    for number in {row["team"] for player in present if (row := team.member(state.db, player))}:
        with contextlib.suppress(Refused), state.transaction():
            look_at(state, number)


def add(app: web.Application) -> None:
    team.listeners.insert(0, hear)  # what was said before goes before what is said now
    while_alive(app, PACE, live)
