"""A game server for one machine: it answers what the game asks, so that everything can be played and tested.

Each family of requests is a file of the folder "families" with a function add(app), and is found by itself:

    '''Likes: one player likes another.'''
    from calls import Refused, answer

    TABLES = "CREATE TABLE IF NOT EXISTS likes (player INTEGER, liked INTEGER, PRIMARY KEY (player, liked));"

    def like(call):                              # call.player asks; call.body is what the game sent
        call.db.execute("INSERT OR IGNORE INTO likes VALUES (?, ?)", (call.player, call.body["user_id"]))
        return {"likes": 1}                      # or raise Refused(status="2")

    def add(app):
        answer(app, "/player/like", like)
        app["state"].steering["likes"] = clear   # def clear(state, wish): POST /control {"likes": ...} calls it

TABLES are made in the players' database when the server starts; they last as long as it does. What need not last is kept in
module variables or app["state"], which also has the clock: state.now(). Ask no other clock: /control moves this one.
calls.py says more about calls, control.py about steering and faults. Only programs on this machine can reach the server, until
somebody opens it for a while: see network.py.
"""

import argparse
import asyncio
import fcntl
import importlib
import logging
import pathlib
import sys
import time

from aiohttp import web

from state import State

HERE = pathlib.Path(__file__).resolve().parent
LONGEST_BODY = 1 << 20  # bytes; the largest that a game sends is its whole saved game


def make_app(content: pathlib.Path, folder: pathlib.Path | None = None) -> web.Application:
    app = web.Application(client_max_size=LONGEST_BODY)
    app["state"] = State(content, folder)
    for file in sorted((HERE / "families").glob("*.py")):
        family = importlib.import_module("families." + file.stem)
        app["state"].db.executescript(getattr(family, "TABLES", ""))
        family.add(app)
    return app


def last_port(folder: pathlib.Path) -> int:
    """At which the server answered the last time: a game that still runs looks for it there. 0 if nobody knows."""
    try:
        return int((folder / "address").read_text().rpartition(":")[2])
    except (OSError, ValueError):
        return 0


async def listen(runner: web.AppRunner, ports: list) -> None:
    """At the first of them that is free."""
    for port in ports:
        try:
            return await web.TCPSite(runner, "127.0.0.1", port).start()
        except OSError:
            if port == ports[-1]:
                raise


async def serve(app: web.Application, ports: list, folder: pathlib.Path | None, players) -> None:
    # Browsers try an encrypted connection first, which is no fault to tell.
    logging.getLogger("aiohttp.server").addFilter(lambda line: "BadStatusLine" not in str(line.exc_info))
    runner = app["runner"] = web.AppRunner(app, access_log=None)
    await runner.setup()
    await listen(runner, ports)
    app["state"].own_address = "http://127.0.0.1:%d" % runner.addresses[0][1]
    if folder:
        # Whole or not at all: somebody may be waiting for it.
        (folder / "address.new").write_text(app["state"].own_address)
        (folder / "address.new").rename(folder / "address")
    print("The game server answers at", app["state"].own_address, flush=True)
    while not players or is_held(players):
        await asyncio.sleep(1)


def is_held(file) -> bool:
    """Whether another program holds the file's lock. If not, it is ours from now on."""
    try:
        fcntl.flock(file, fcntl.LOCK_EX | fcntl.LOCK_NB)
        return False
    except BlockingIOError:
        return True


def wait_for_address(folder: pathlib.Path) -> str:
    """Of the server that runs already, which may only just have started."""
    for _ in range(100):
        if (folder / "address").exists():
            return (folder / "address").read_text()
        time.sleep(0.1)
    sys.exit("The game server that holds %s does not say where it is" % folder)


def main() -> None:
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("--port", type=int, default=8100, help="0 takes the last one again, or any free one")
    parser.add_argument("--content", type=pathlib.Path, default=HERE.parent.parent / "build" / "content")
    parser.add_argument("--state", type=pathlib.Path, help="where accounts and saved games are kept; else in memory")
    parser.add_argument("--alive", action="store_true", help="the people whom it made play, join teams and help; else they rest")
    parser.add_argument("--while-played", action="store_true", help="alive, and ends once no game holds the lock of STATE/players")
    parser.add_argument("--ahead", type=float, default=0, help="seconds by which its clock is ahead of the machine's")
    options = parser.parse_args()
    players, ports = None, [options.port]
    if options.state:
        options.state.mkdir(parents=True, exist_ok=True)
        lock = open(options.state / "lock", "a")
        if is_held(lock):
            return print("The game server answers at", wait_for_address(options.state))
        if not options.port:
            ports = [last_port(options.state), 0]
        (options.state / "address").unlink(missing_ok=True)
        if options.while_played:
            players = open(options.state / "players", "a")
    try:
        app = make_app(options.content, options.state)
        app["state"].is_alive = options.alive or options.while_played
        app["state"].ahead = options.ahead
        asyncio.run(serve(app, ports, options.state, players))
    except OSError as error:
        sys.exit("The game server cannot start: %s" % error)
    except KeyboardInterrupt:
        pass


if __name__ == "__main__":
    main()
