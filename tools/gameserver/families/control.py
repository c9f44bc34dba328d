"""Steers the server from outside, for tests and for whoever tries something out.

POST /control with a JSON object; each key is optional:
  "values":  {"config_ads_android": {...}}   remote values, as records or as texts; null brings the built-in one back
  "files":   {"packages/a.zip": "<Base64>"}  what /files/packages/a.zip gives
  "country": {"status": "fail"}              fields of the country look-up
  "faults":  [{"path": "/files/a.zip", "status": 404, "body": "no such file", "times": 1}]    see state.Fault
GET /control gives the list of requests so far and begins a new one.
"""

import asyncio
import base64

from aiohttp import web

from state import Fault


async def steer(request: web.Request) -> web.Response:
    state = request.app["state"]
    wishes = await request.json()
    for key, value in wishes.get("values", {}).items():
        state.values[key] = value
    for path, content in wishes.get("files", {}).items():
        state.files[path] = base64.b64decode(content)
    state.country.update(wishes.get("country", {}))
    state.faults += [Fault(**fault) for fault in wishes.get("faults", [])]
    return web.json_response({"ok": True})


async def report(request: web.Request) -> web.Response:
    state = request.app["state"]
    log, state.log = state.log, []
    return web.json_response(log)


def take_fault(state, path: str):
    for fault in state.faults:
        if fault.path == path and fault.times > 0:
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


@web.middleware
async def watch(request: web.Request, handler):
    state = request.app["state"]
    if request.path == "/control":
        return await handler(request)
    state.log.append("%s %s" % (request.method, request.path))
    fault = take_fault(state, request.path)
    if not fault:
        return await handler(request)
    await asyncio.sleep(fault.delay)
    if fault.status:
        return web.Response(status=fault.status, text=fault.body)
    answer = await handler(request)
    return await send_cut(request, answer, fault.cut) if fault.cut >= 0 else answer


def add(app: web.Application) -> None:
    app.middlewares.append(watch)
    app.router.add_post("/control", steer)
    app.router.add_get("/control", report)
