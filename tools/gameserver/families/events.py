"""When the timed events run. events.json has the calendar: on which day of a fortnight ("every" other days) an event begins,
for how many hours it is played, and for how many it is shown. Its runs are numbered from "first_id", so that those of different
events never meet.

    run = events.current(state, "ocean")         # a Run that is shown now, or None
    run = events.find(state, "ocean", number)    # one of the past too
    if run and run.is_played(state.now()): ...

A quiet server, as it is in tests, has no calendar but for events that "always" run. POST /control starts and ends events at once:
  {"events": {"ocean": {"hours": 24, "shown": 30}}}      or {} for a day of each
  {"events": {"ocean": "end"}}                           it may still be shown; "gone": not even that
"""

import dataclasses
import datetime
import json
import pathlib

from calls import answer
from families import people
from state import time_text

TABLES = """
CREATE TABLE IF NOT EXISTS event_run (  -- those that were started by hand
  id INTEGER, type TEXT NOT NULL, start TEXT NOT NULL, end TEXT NOT NULL, shown TEXT NOT NULL,
  PRIMARY KEY (type, id)) WITHOUT ROWID;
"""

CALENDAR = json.loads((pathlib.Path(__file__).parent.parent / "events.json").read_text())
FORTNIGHT = 14
BY_HAND = 50000  # begins the numbers of those that were started by hand


@dataclasses.dataclass
class Run:
    id: int
    start: datetime.datetime
    end: datetime.datetime  # of play
    shown: datetime.datetime  # its end

    def is_played(self, moment: datetime.datetime) -> bool:
        return self.start <= moment < self.end

    def is_shown(self, moment: datetime.datetime) -> bool:
        return self.start <= moment < self.shown


def planned(kind: str, number: int) -> Run:
    """The run with that number in the calendar."""
    row = CALENDAR[kind]
    day = row["day"] + (number - row["first_id"] - 1) * row.get("every", FORTNIGHT)
    start = people.BEGINNING + datetime.timedelta(days=day)
    hours = [datetime.timedelta(hours=row[key]) for key in ("hours", "shown")]
    return Run(number, start, start + hours[0], start + hours[1])


def last_planned(state, kind: str) -> Run:
    """The one that began last; the first of all before that."""
    row = CALENDAR[kind]
    days = (state.now() - people.BEGINNING) / datetime.timedelta(days=1) - row["day"]
    return planned(kind, row["first_id"] + max(1, int(days // row.get("every", FORTNIGHT)) + 1))


def by_hand(state, kind: str, number: int = 0) -> Run | None:
    """The one that began last, or that with a number."""
    row = state.db.execute(
        "SELECT * FROM event_run WHERE type = ? AND ? IN (0, id) ORDER BY start DESC, id DESC", (kind, number)
    ).fetchone()
    return row and Run(row["id"], *(datetime.datetime.fromisoformat(row[key]) for key in ("start", "end", "shown")))


def current(state, kind: str) -> Run | None:
    """What was started or ended by hand goes before the calendar, until that has a later run."""
    has_calendar = state.is_alive or CALENDAR[kind].get("always")
    run, chosen = last_planned(state, kind) if has_calendar else None, by_hand(state, kind)
    if chosen and (not run or run.start <= chosen.start):
        run = chosen
    return run if run and run.is_shown(state.now()) else None


def find(state, kind: str, number: int) -> Run | None:
    is_planned = CALENDAR[kind]["first_id"] < number <= last_planned(state, kind).id
    return by_hand(state, kind, number) or (planned(kind, number) if is_planned else None)


def start(state, kind: str, hours: float = 24, shown: float = 0) -> Run:
    first = CALENDAR[kind]["first_id"] + BY_HAND
    last = state.db.execute("SELECT max(id) FROM event_run WHERE type = ? AND id > ?", (kind, first)).fetchone()[0]
    now = state.now().replace(microsecond=0)
    ends = [now + datetime.timedelta(hours=max(each, hours)) for each in (hours, shown)]
    run = Run((last or first) + 1, now, *ends)
    state.db.execute(
        "INSERT INTO event_run VALUES (?, ?, ?, ?, ?)", (run.id, kind, *(each.isoformat() for each in (now, *ends)))
    )
    return run


def end(state, kind: str, is_gone: bool) -> None:
    """Keeps the number: whoever played it may still claim what it owes."""
    run = current(state, kind)
    if not run:
        return
    now = state.now().replace(microsecond=0)
    state.db.execute(
        "INSERT OR REPLACE INTO event_run VALUES (?, ?, ?, ?, ?)",
        (run.id, kind, run.start.isoformat(), min(run.end, now).isoformat(), (now if is_gone else run.shown).isoformat()),
    )


def steer(state, wish: dict) -> None:
    for kind, each in (wish or {name: {} for name in CALENDAR}).items():
        if isinstance(each, str):
            end(state, kind, each == "gone")
        else:
            start(state, kind, **each)


def window(run: Run) -> dict:
    return {
        "id": run.id, "time_from": time_text(run.start), "time_to": time_text(run.end),
        "time_show_from": time_text(run.start), "time_show_to": time_text(run.shown),
    }


def get_current_with_type(call) -> dict:
    kind = call.body["event_type"]
    run = current(call.state, kind) if kind in CALENDAR else None
    return window(run) if run else {}


def add(app) -> None:
    app["state"].steering["events"] = steer
    answer(app, "/event/get_current_with_type", get_current_with_type)
