"""A game server for one machine: it answers what the game asks, so that everything can be played and tested.

Each family of requests is a file of the folder "families" with a function add(app), and is found by itself. What they
share stands in app["state"]. Only programs on this machine can reach the server.
"""

import argparse
import asyncio
import importlib
import pathlib
import sys

from aiohttp import web

from state import State

HERE = pathlib.Path(__file__).resolve().parent


def make_app(content: pathlib.Path) -> web.Application:
    app = web.Application(client_max_size=16 << 20)
    app["state"] = State(content)
    for file in sorted((HERE / "families").glob("*.py")):
        importlib.import_module("families." + file.stem).add(app)
    return app


async def serve(app: web.Application, port: int) -> None:
    runner = web.AppRunner(app, access_log=None)
    await runner.setup()
    await web.TCPSite(runner, "127.0.0.1", port).start()
    app["state"].address = "http://127.0.0.1:%d" % runner.addresses[0][1]
    print("The game server answers at", app["state"].address, flush=True)
    await asyncio.Event().wait()


def main() -> None:
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("--port", type=int, default=8100, help="0 takes any free one")
    parser.add_argument("--content", type=pathlib.Path, default=HERE.parent.parent / "build" / "content")
    options = parser.parse_args()
    try:
        asyncio.run(serve(make_app(options.content), options.port))
    except OSError as error:
        sys.exit("The game server cannot start: %s" % error)
    except KeyboardInterrupt:
        pass


if __name__ == "__main__":
    main()
