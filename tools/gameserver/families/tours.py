"""When the world tour and the tulip event run. Both ask in words of their own, and are shown no longer than they are played."""

from calls import answer
from families import events


def add(app) -> None:
    for path, kind in {"/event_wt_get_current": "world_tour", "/event_tulip_get_current": "tulip"}.items():
        answer(app, path, lambda call, kind=kind: current(call.state, kind))


def current(state, kind: str) -> dict:
    run = events.current(state, kind)
    return {key: events.window(run)[key] for key in ("id", "time_from", "time_to")} if run else {}
