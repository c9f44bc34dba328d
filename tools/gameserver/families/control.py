"""Steers the server from outside, for tests and for whoever tries something out.

POST /control with a JSON object; each key is optional:
  "values":  {"config_ads_android": {...}}   remote values, as records or as texts; null brings the built-in one back
  "files":   {"packages/a.zip": "<Base64>"}  what /files/packages/a.zip gives
  "country": {"status": "fail"}              fields of the country look-up
  "faults":  [{"path": "/files/a.zip", "status": 404, "body": "no such file", "times": 1}]    see state.Fault; they
             join those that are left, and an empty list ends them all
  "clock":   86400                           seconds by which the server's clock is ahead of what it was started with
and whatever the other families add.
GET /control gives the list of requests so far and begins a new one; GET /control/bodies does the same with what was
posted: [["/player/log", "{...}"]]. GET /control/save?player=1 shows a player's saved game.
"""

import asyncio
import base64
import json

from aiohttp import web

from state import Fault

MOST_REQUESTS, MOST_BODIES, MOST_LETTERS = 10_000, 100, 2 << 20  # that are remembered


async def steer(request: web.Request) -> web.Response:
    state = request.app["state"]
    wishes = json.loads(await request.content.read())  # of any length, unlike what players send
    for key, value in wishes.get("values", {}).items():
        state.values[key] = value
    for path, content in wishes.get("files", {}).items():
        state.files[path] = base64.b64decode(content)
    state.country.update(wishes.get("country", {}))
    if "faults" in wishes:
        state.faults = state.faults + [Fault(**fault) for fault in wishes["faults"]] if wishes["faults"] else []
    state.clock = wishes.get("clock", state.clock)
    for key in wishes.keys() & state.steering.keys():
        state.steering[key](state, wishes[key])
    return web.json_response({"ok": True})


async def report(request: web.Request) -> web.Response:
    state = request.app["state"]
    log, state.log = state.log, []
    return web.json_response(log)


async def report_bodies(request: web.Request) -> web.Response:
    state = request.app["state"]
    bodies, state.bodies = state.bodies, []
    return web.json_response(bodies)


def take_fault(state, path: str):
    for fault in state.faults:
        if fault.times > 0 and fault.matches(path):
            fault.times -= 1
            return fault
    return None


async def send_cut(request: web.Request, answer: web.Response, length: int) -> web.StreamResponse:
    """Promises the whole answer and breaks off in the middle of it."""
    body = answer.body
    broken = web.StreamResponse(headers={"Content-Length": str(len(body))})
    await broken.prepare(request)
    await broken.write(bytes(body[:length]))
    request.transport.close()
    return broken


async def remember(state, request: web.Request) -> None:
    path = request.path[:200]
    state.log.append("%s %s" % (request.method, path))
    del state.log[:-MOST_REQUESTS]
    # What is said to the social network stands for a password.
    if request.method == "POST" and not path.startswith("/social/"):
        text = (await request.read()).decode(errors="replace")
        state.bodies.append([path, text])
        while len(state.bodies) > MOST_BODIES or sum(len(body) for _, body in state.bodies) > MOST_LETTERS:
            del state.bodies[0]


@web.middleware
async def watch(request: web.Request, handler):
    state = request.app["state"]
    if request.path.startswith("/control"):
        return await handler(request)
    await remember(state, request)
    fault = take_fault(state, request.path)
    if not fault:
        return await handler(request)
    await asyncio.sleep(1e9 if fault.silent else fault.delay)
    if not request.transport or request.transport.is_closing():
        return web.Response()  # who has hung up no longer wants it done
    if fault.status or fault.body:
        return web.Response(status=fault.status or 200, text=fault.body)
    answer = await handler(request)
    await asyncio.sleep(fault.late)
    return await send_cut(request, answer, fault.cut) if fault.cut >= 0 else answer


def add(app: web.Application) -> None:
    app.middlewares.append(watch)
    app.router.add_post("/control", steer)
    app.router.add_get("/control", report)
    app.router.add_get("/control/bodies", report_bodies)
