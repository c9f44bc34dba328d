"""Finds the guests of phones that have forgotten them: some browsers delete what a page has stored after a week without a visit.

What a server sets in a cookie stays longer. So it names the device that logged in last, and a new device that brings it plays on for
the same guest. Neither a script nor a page of another address gets to use it. Who has a social account comes back by a password alone.
"""

import json
import re

from aiohttp import web

LOGIN = "/auth/user_login_by_device_id"
LONGEST = 400 * 24 * 3600  # seconds; no browser keeps one for longer


def device_of(text: str) -> str:
    """That of a login that may be remembered; "" for any other."""
    try:
        device = json.loads(text)["device_id"]
        return device if re.fullmatch(r"[\w-]{20,100}", device, re.ASCII) else ""
    except (ValueError, LookupError, TypeError):
        return ""


def take_along(db, device: str, before: str) -> None:
    """Only a device that is new here: any other has a player."""
    db.execute(
        "INSERT OR IGNORE INTO device SELECT ?, player FROM device JOIN player ON player.id = player "
        "WHERE device.id = ? AND social IS NULL", (device, before)
    )


@web.middleware
async def remember(request: web.Request, handler):
    # For a browser, a page at another port of this machine is of the same site, and may send the cookie along.
    if request.path != LOGIN or request.headers.get("Origin") != "http://" + request.host:
        return await handler(request)
    device = device_of(await request.text())
    name = "device%d" % request.url.port  # browsers keep cookies by machine, whatever the port
    if device and name in request.cookies:
        take_along(request.app["state"].db, device, request.cookies[name])
    answer = await handler(request)
    if device and json.loads(answer.body).get("success"):
        answer.set_cookie(name, device, max_age=LONGEST, path=LOGIN, httponly=True, samesite="Strict")
    else:
        answer.del_cookie(name, path=LOGIN)  # who has signed out begins anew
    return answer


def add(app: web.Application) -> None:
    app.middlewares.append(remember)
