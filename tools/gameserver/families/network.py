"""The way in for others in the same network, open as long as somebody on this machine holds it open.

GET /control/network opens it, says at which port in one line, and closes it when the asker hangs up. From there nobody
reaches /control, and addresses that the server hands out are those by which it was asked.
"""

import asyncio
import ipaddress
import re

from aiohttp import web

from state import asked_at

PORTS = range(8100, 8110)  # the first that is free; a browser keeps saved games by address, port and all


def is_from_network(transport) -> bool:
    """By the address at which it arrived, which nobody can make up."""
    own = transport and transport.get_extra_info("sockname")
    return not own or not ipaddress.ip_address(own[0]).is_loopback


@web.middleware
async def guard(request: web.Request, handler):
    if not is_from_network(request.transport):
        return await handler(request)
    if request.path.startswith("/control"):
        raise web.HTTPNotFound()
    if re.fullmatch(r"[\w.-]+(:\d+)?", request.host):
        asked_at.set("http://" + request.host)
    return await handler(request)


async def listen(server: web.Server) -> asyncio.Server:
    for port in PORTS:
        try:
            return await asyncio.get_running_loop().create_server(server, "0.0.0.0", port)
        except OSError:
            pass
    raise web.HTTPServiceUnavailable(text="The ports %d to %d are all taken." % (PORTS[0], PORTS[-1]))


async def hold_open(request: web.Request) -> web.StreamResponse:
    server = request.app["runner"].server
    way_in = await listen(server)
    try:
        answer = web.StreamResponse()
        await answer.prepare(request)
        await answer.write(b"%d\n" % way_in.sockets[0].getsockname()[1])
        while request.transport and not request.transport.is_closing():
            await asyncio.sleep(0.5)
    finally:
        way_in.close()
        for connection in server.connections:
            if connection.transport and is_from_network(connection.transport):
                connection.transport.close()
    return answer


def add(app: web.Application) -> None:
    app.middlewares.insert(0, guard)
    app.router.add_get("/control/network", hold_open)
