"""Popups that come from the server: gifts, news and offers of the week. Their screens are the packed bundles.

Each begins at a level, and the offers last until the week ends; then they come with a new number, so that nothing bought
before counts. /control replaces the list, in the form that the game gets, with asset and button given as bundles:

  "event_popups": [{"id": 7, "bundle": "UIEventFeast", "condition": {"count_down": "2027/01/01 00:00:00"}}]

A gift counts as taken once it is in the saved game. Until then it is offered, and whoever asks again hears yes again: the answer
may have been lost, or the game may have ended before it had stored what it got.
"""

import datetime
import json
import zlib

from aiohttp import web

from calls import Refused, answer
from families import content
from families.save import has_gift, read
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS event_done (
  player INTEGER NOT NULL, event INTEGER NOT NULL, PRIMARY KEY (player, event)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS event_gift (  -- that was asked for
  player INTEGER NOT NULL, event INTEGER NOT NULL, PRIMARY KEY (player, event)) WITHOUT ROWID;
"""

NOT_TODAY = 2  # what the check box of the popup says; else "never again"


def from_level(level: int, **more) -> dict:
    return {"unlock_hotel_id": 1, "unlock_lvl": level, **more}


# One after another, each until the player has done with it.
ONCE = [
    {"id": 1, "bundle": "UIEventGift", "condition": from_level(8)},
    {"id": 2, "bundle": "UIEventNews", "condition": from_level(14, show_limit_per_day=1, show_after_seconds=172800)},
    # Some levels after the lesson about it, in which most take the free turn.
    {"id": 3, "bundle": "UIEventWheel", "condition": from_level(28, show_limit_per_day=1, show_after_seconds=604800)},
]


def of_the_week(now: datetime.datetime) -> dict:
    """By turns a pack, three packs, and a sale in the shop."""
    monday = (now - datetime.timedelta(days=now.weekday())).replace(hour=0, minute=0, second=0)
    week = (monday.date() - datetime.date(2026, 1, 5)).days // 7
    end = time_text(monday + datetime.timedelta(days=7))
    rules = from_level(20, count_down=end, time_show_to=end, show_limit_per_day=1, show_map_count=3, show_map_count_first_open=1)
    kinds = [
        {"bundle": "UIEventFeast", "button": "EventButtonFeast", "condition": {**rules, "product_id": "event_feast"}},
        {"bundle": "UIEventTrio", "button": "EventButtonTrio", "condition": rules},
        {"bundle": "UIEventSale", "condition": {**rules, "iap_pack_sale_ids": [2, 3]}},
    ]
    return {"id": 100 + week, "check_type": NOT_TODAY, **kinds[week % len(kinds)]}


def address_of(state, bundle: str) -> str:
    """A changed file has a new address: games keep what they have."""
    file = state.content / "bundles" / bundle
    return "%s/event_popups/%x/%s" % (state.address, zlib.crc32(file.read_bytes()) if file.is_file() else 0, bundle)


def record_of(state, event: dict) -> dict:
    condition = dict(event.get("condition", {}))
    if "button" in event:
        condition |= {"button_url": address_of(state, event["button"]), "button_bundle_name": event["button"]}
    return {
        "type": 0,
        "asset_url": address_of(state, event["bundle"]),
        "bundle_name": event["bundle"],
        "show_condition": json.dumps(condition) if condition else "",
        **{key: value for key, value in event.items() if key not in ("bundle", "button", "condition")},
    }


steered = None  # a list by /control, in place of those below


def known(call) -> list:
    return [of_the_week(call.state.now())] + ONCE if steered is None else steered


def has_turned(call) -> bool:
    """The silver wheel's free turn, of which the popup tells."""
    return read(call, "common_i").get("fr_spin") == 1


def gift(event: int) -> str:
    """As the game notes it in the saved game."""
    return "event%d" % event


def done_by(call) -> set:
    rows = call.db.execute(
        "SELECT event, event IN (SELECT event FROM event_gift WHERE player = ?) AS is_gift FROM event_done WHERE player = ?",
        (call.player, call.player),
    )
    return {row["event"] for row in rows if not row["is_gift"] or has_gift(call, gift(row["event"]))}


def events_for(call) -> list:
    """The last one that may is what the map shows."""
    done = done_by(call)
    left = [event for event in known(call) if event["id"] not in done and not (event["bundle"] == "UIEventWheel" and has_turned(call))]
    return [event for event in left if event not in ONCE] + [event for event in left if event in ONCE][:1]


def get_list(call) -> list:
    return [record_of(call.state, event) for event in events_for(call)]


def claim(call) -> None:
    event = int(call.body["event_id"])
    if has_gift(call, gift(event)):
        raise Refused(msg="Event/claimed")
    if event not in {one["id"] for one in known(call)}:
        raise Refused(msg="Event/over")
    call.db.execute("INSERT OR IGNORE INTO event_gift VALUES (?, ?)", (call.player, event))


def callback(call) -> None:
    """Whoever took an offer is not shown it again."""
    if json.loads(call.body["callback_data"] or "{}").get("action") in ("ignored_users", "read"):
        call.db.execute("INSERT OR IGNORE INTO event_done VALUES (?, ?)", (call.player, int(call.body["event_id"])))


def steer(state, events: list) -> None:
    global steered
    steered = events


async def bundle(request: web.Request) -> web.Response:
    folder = (request.app["state"].content / "bundles").resolve()
    found = (folder / request.match_info["name"].replace("\0", "?")).resolve()
    if found.parent != folder or not found.is_file():
        raise web.HTTPNotFound(text="no such popup")
    if packed := content.packed(request, found):
        return web.Response(body=packed.read_bytes())
    answer = web.Response(body=found.read_bytes())
    answer.enable_compression()  # pictures are bare pixels in there
    return answer


def add(app: web.Application) -> None:
    answer(app, "/event-popup/get_list", get_list)
    answer(app, "/event-popup/claim", claim)
    answer(app, "/event-popup/callback", callback)
    app.router.add_get("/event_popups/{version}/{name}", bundle)
    app["state"].steering["event_popups"] = steer
