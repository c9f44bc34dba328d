"""Measures our own work per frame on a slow phone: in levels, on the map, and while each popup opens for the first time.

A slow phone has an eighth of this machine's speed. So the processor time that the page's thread takes for a frame counts eight
times; the browser's own brake would also count what other programs hold it up. Drawing commands are left out, since this machine's
GPU is imitated; all that leads to them counts, and so does handing over pictures. Needs chromium, and
    ninja -C build/phone/made phone_robot
within the system that phone/build works in.
"""

import argparse
import asyncio
import contextlib
import json
import pathlib
import shutil
import sys
import tempfile

from aiohttp import web

import pages
from check import CHOICE, HERE, PLAYS, browser

sys.path.insert(0, str(HERE.parent / "tools/gameserver"))
import server as game_server  # noqa: E402
from families import page as page_family  # noqa: E402

SLOWER, ALLOWED, ROUNDS = 8, 16, 4
# What a tap would do is done at the beginning of a frame.
WATCH = """
  window.todo = null;
  const next = requestAnimationFrame;
  window.requestAnimationFrame = what => next(now => {
    const first = todo;
    todo = null;
    first?.();
    what(now);
  });
  for (const kind of [WebGLRenderingContext, WebGL2RenderingContext])
    for (const name of ['drawArrays', 'drawElements', 'clear']) {
      const draw = kind.prototype[name];
      kind.prototype[name] = function (...all) { if (window.isSeen) draw.apply(this, all); };
    }
"""


def robot_page(folder: pathlib.Path) -> None:
    made = HERE.parent / "build/phone/made/phone"
    for ending in ("js", "wasm"):
        shutil.copy(made / ("phone_robot." + ending), folder / ("phone." + ending))
    pages.main(HERE.parent / "build/phone/content", folder, folder / "www")


@contextlib.asynccontextmanager
async def serve(www: pathlib.Path):
    page_family.PAGE = www
    runner = web.AppRunner(game_server.make_app(HERE.parent / "build/content"), access_log=None)
    await runner.setup()
    await web.TCPSite(runner, "127.0.0.1", 0).start()
    address = runner.app["state"].own_address = "http://127.0.0.1:%d" % runner.addresses[0][1]
    try:
        yield address
    finally:
        await runner.cleanup()


async def visit(phone, place: str) -> int:
    """Goes to a place, or opens a popup; see RobotVisit."""
    return await phone.value("""new Promise(done => todo = () => {
      const bytes = new TextEncoder().encode(%s + '\\0'), at = _malloc(bytes.length);
      HEAPU8.set(bytes, at);
      done(_RobotVisit(at));
      _free(at);
    })""" % json.dumps(place))


@contextlib.asynccontextmanager
async def watch(phone):
    """Gives a list that holds the milliseconds of each frame afterwards."""
    took, ended = [], asyncio.Event()

    def collect(events):
        took.extend(event.get("tdur", 0) / 1000 * SLOWER for event in events["value"] if event["name"] == "FireAnimationFrame")

    phone.listeners = {"Tracing.dataCollected": collect, "Tracing.tracingComplete": lambda _: ended.set()}
    await phone.ask("Tracing.start", traceConfig={"includedCategories": ["devtools.timeline"]})
    yield took
    await phone.ask("Tracing.end")
    await ended.wait()


def tell(name: str, took: list[float]) -> None:
    took = sorted(took)
    print("%-34s%8d%8.1f%8.1f%8.1f%s" % (name, len(took), took[len(took) // 2], took[int(len(took) * 0.99)], took[-1],
                                         "  too long" if took[-1] > ALLOWED else ""), flush=True)


def popups() -> list[str]:
    screens = HERE.parent / "content/screens"
    paths = sorted(str(file.relative_to(screens).with_suffix("")) for file in (screens / "Prefabs/UI").rglob("UI*.xml"))
    return [path for path in paths if "/GamePlay/" not in path and not path.endswith(("/UIMap", "/UINavi", "/UITopBar"))]


async def measure(phone, what: str) -> list[float]:
    """The frames of a level that is played, of the map, or of a popup's opening; none if it does not open."""
    if what.startswith("level"):
        await visit(phone, what)
        await asyncio.sleep(2)
        async with watch(phone) as took:
            for _ in range(50):
                await phone.value("_RobotPlay(0)")
                await asyncio.sleep(0.5)
    elif what == "map":
        await asyncio.sleep(2)
        async with watch(phone) as took:
            await asyncio.sleep(10)
    else:
        async with watch(phone) as took:
            await visit(phone, what)
            await asyncio.sleep(1)
            is_open = await visit(phone, "")
        await visit(phone, "close")
        await asyncio.sleep(0.2)
        if not is_open:
            return []
    return took


async def measure_all(phone, left: list[str]) -> dict[str, list[float]]:
    await phone.ask("Page.addScriptToEvaluateOnNewDocument", source=WATCH)
    await phone.go(phone.address + "/play")
    await phone.until(PLAYS, 60)
    await asyncio.sleep(2)
    await phone.tap(*CHOICE)  # about adverts, once and for all
    await asyncio.sleep(2)
    took = {what: await measure(phone, what) for what in left if what.startswith("level")}
    await visit(phone, "map")
    await asyncio.sleep(3)
    return took | {what: await measure(phone, what) for what in left if what not in took}


async def main() -> None:
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("only", nargs="?", default="", help="only popups whose path holds this")
    options = parser.parse_args()
    left = [path for path in popups() if options.only in path]
    if not options.only:
        left = ["level 1 5", "level 1 20", "level 1 40", "map"] + left
    print("%-34s%8s%8s%8s%8s" % ("milliseconds, slowed %d times" % SLOWER, "frames", "median", "99 %", "worst"))
    best = {}
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as folder:
        robot_page(pathlib.Path(folder))
        async with serve(pathlib.Path(folder) / "www") as address:
            # What took too long is measured again in a fresh page: whatever else this machine does can only add time.
            for round in range(ROUNDS):
                async with browser("%s/browser%d" % (folder, round)) as open_page:
                    phone = await open_page()
                    phone.address = address
                    for what, took in (await measure_all(phone, left)).items():
                        best[what] = min(took, best.get(what, took), key=lambda frames: max(frames, default=0))
                    print("\n".join(phone.errors), file=sys.stderr, end="")
                for what in [what for what in left if max(best[what], default=0) <= ALLOWED or round == ROUNDS - 1]:
                    left.remove(what)
                    if best[what]:
                        tell(what.rsplit("/", 1)[-1], best[what])
    sys.exit(any(max(took, default=0) > ALLOWED for took in best.values()))


if __name__ == "__main__":
    asyncio.run(main())
