#!/usr/bin/python3
"""The game server with one ability more: POST /control/copy makes a copy of it, as it is in that moment, on a port of its own.
What happens to one of them does not touch the other. See Twins.h for what that is good for.

    server.py PORT CONTENT
"""

import asyncio
import gc
import os
import pathlib
import signal
import sys

from aiohttp import web

sys.dont_write_bytecode = True
sys.path.insert(0, str(pathlib.Path(__file__).resolve().parent.parent / "gameserver"))
import server  # noqa: E402

LIFE = 60  # seconds of a copy


def make_app(content: pathlib.Path) -> web.Application:
    app = server.make_app(content)
    app["state"].is_alive = True
    app.router.add_post("/control/copy", copy)
    return app


async def copy(request: web.Request) -> web.Response:
    ready, tell = os.pipe()
    child = os.fork()
    if child == 0:
        run_copy(request.app["state"], tell)
    os.close(tell)
    port = os.read(ready, 20).decode()
    os.close(ready)
    return web.Response(text="%s %d" % (port, child))


def run_copy(state, tell: int) -> None:
    signal.alarm(LIFE)
    gc.disable()  # what belongs to the original's connections is never cleaned up here
    os.closerange(3, tell)
    os.closerange(tell + 1, 1024)
    asyncio.events._set_running_loop(None)
    server.State = lambda *_: state
    loop = asyncio.new_event_loop()
    asyncio.set_event_loop(loop)

    async def serve() -> None:
        app = make_app(state.content)
        runner = app["runner"] = web.AppRunner(app, access_log=None)
        await runner.setup()
        await web.TCPSite(runner, "127.0.0.1", 0).start()
        port = runner.addresses[0][1]
        state.own_address = "http://127.0.0.1:%d" % port
        os.write(tell, b"%d" % port)
        await asyncio.sleep(LIFE)

    try:
        loop.run_until_complete(serve())
    finally:
        os._exit(0)


if __name__ == "__main__":
    signal.signal(signal.SIGCHLD, signal.SIG_IGN)
    asyncio.run(server.serve(make_app(pathlib.Path(sys.argv[2])), [int(sys.argv[1])], None, None))
