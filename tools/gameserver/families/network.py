"""The way in for others in the same network, open as long as somebody on this machine holds it open.

POST /control/network opens it, says at which port in one line, and closes it when the asker hangs up. From there nobody
reaches /control, and addresses that the server hands out are those by which it was asked. Visitors share some of the connections
that a program may have, so that the game on this machine always finds one.
"""

import asyncio
import re

from aiohttp import web

from state import asked_at, asked_by

EVERYWHERE = "0.0.0.0"
PORTS = range(8100, 8110)  # the first that is free; a browser keeps saved games by address, port and all
MOST_VISITORS = 400  # connections at once
LONGEST_SILENCE = 20  # seconds from a connection to the end of its first request

silent = set()  # connections that have yet to ask for something


def is_from_network(state, transport) -> bool:
    """By the address and the port at which it arrived, which nobody can make up."""
    own = transport and transport.get_extra_info("sockname")
    return not own or "http://%s:%d" % own[:2] != state.own_address


def is_from_page(request: web.Request) -> bool:
    """A browser on this machine asks here for any site that it shows, also for one whose name has been turned to lead here."""
    headers = request.headers
    is_own_name = re.fullmatch(r"(127\.0\.0\.1|localhost)(:\d+)?", request.host)
    return not is_own_name or "Origin" in headers or "Referer" in headers or headers.get("Sec-Fetch-Site", "none") != "none"


@web.middleware
async def guard(request: web.Request, handler):
    is_outside = is_from_network(request.app["state"], request.transport)
    if request.path.startswith("/control") and (is_outside or is_from_page(request)):
        raise web.HTTPNotFound()
    if is_outside:
        asked_by.set(request.remote)
        if re.fullmatch(r"[\w.-]+(:\d+)?", request.host):
            asked_at.set("http://" + request.host)
        await request.read()
        silent.discard(request.protocol)
    return await handler(request)


class Refusal(asyncio.Protocol):
    def connection_made(self, transport) -> None:
        transport.abort()


def hang_up_if_silent(visitor) -> None:
    if visitor in silent:
        silent.remove(visitor)
        visitor.force_close()


def receive(state, server: web.Server) -> asyncio.Protocol:
    if sum(is_from_network(state, each.transport) for each in server.connections) >= MOST_VISITORS:
        return Refusal()
    visitor = server()
    silent.add(visitor)
    asyncio.get_running_loop().call_later(LONGEST_SILENCE, hang_up_if_silent, visitor)
    return visitor


async def listen(state, server: web.Server) -> asyncio.Server:
    for port in PORTS:
        try:
            return await asyncio.get_running_loop().create_server(lambda: receive(state, server), EVERYWHERE, port)
        except OSError:
            pass
    raise web.HTTPServiceUnavailable(text="The ports %d to %d are all taken." % (PORTS[0], PORTS[-1]))


async def hold_open(request: web.Request) -> web.StreamResponse:
    state, server = request.app["state"], request.app["runner"].server
    way_in = await listen(state, server)
    try:
        answer = web.StreamResponse()
        await answer.prepare(request)
        await answer.write(b"%d\n" % way_in.sockets[0].getsockname()[1])
        while request.transport and not request.transport.is_closing():
            await asyncio.sleep(0.5)
    finally:
        way_in.close()
        for connection in server.connections:
            if connection.transport and is_from_network(state, connection.transport):
                connection.transport.close()
    return answer


def add(app: web.Application) -> None:
    app.middlewares.insert(0, guard)
    app.router.add_post("/control/network", hold_open)  # not by GET, which is how a game fetches pictures
