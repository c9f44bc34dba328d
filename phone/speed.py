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

SLOWER, ALLOWED = 8, 16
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


def tell(name: str, took: list[float]) -> bool:
    took = sorted(took)
    print("%-34s%8d%8.1f%8.1f%8.1f%s" % (name, len(took), took[len(took) // 2], took[int(len(took) * 0.99)], took[-1],
                                         "  too long" if took[-1] > ALLOWED else ""), flush=True)
    return took[-1] <= ALLOWED


def popups() -> list[str]:
    screens = HERE.parent / "content/screens"
    paths = sorted(str(file.relative_to(screens).with_suffix("")) for file in (screens / "Prefabs/UI").rglob("UI*.xml"))
    return [path for path in paths if "/GamePlay/" not in path and not path.endswith(("/UIMap", "/UINavi", "/UITopBar"))]


async def measure(phone, address: str, only: str) -> bool:
    await phone.ask("Page.addScriptToEvaluateOnNewDocument", source=WATCH)
    await phone.go(address + "/play")
    await phone.until(PLAYS, 60)
    await asyncio.sleep(2)
    await phone.tap(*CHOICE)  # about adverts, once and for all
    await asyncio.sleep(2)
    print("%-34s%8s%8s%8s%8s" % ("milliseconds, slowed %d times" % SLOWER, "frames", "median", "99 %", "worst"))
    good = True
    if not only:
        for level in (5, 20, 40):
            await visit(phone, "level 1 %d" % level)
            await asyncio.sleep(2)
            async with watch(phone) as took:
                for _ in range(50):
                    await phone.value("_RobotPlay(0)")
                    await asyncio.sleep(0.5)
            good &= tell("level %d" % level, took)
    await visit(phone, "map")
    await asyncio.sleep(3)
    if not only:
        async with watch(phone) as took:
            await asyncio.sleep(10)
        good &= tell("map", took)
    for path in popups():
        if only not in path:
            continue
        async with watch(phone) as took:
            await visit(phone, path)
            await asyncio.sleep(1)
            is_open = await visit(phone, "")
        if is_open:
            good &= tell(path.rsplit("/", 1)[1], took)
        await visit(phone, "close")
        await asyncio.sleep(0.2)
    return good


async def main() -> None:
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("only", nargs="?", default="", help="only popups whose path holds this")
    options = parser.parse_args()
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as folder:
        robot_page(pathlib.Path(folder))
        async with serve(pathlib.Path(folder) / "www") as address, browser(folder + "/browser") as open_page:
            phone = await open_page()
            good = await measure(phone, address, options.only)
            print("\n".join(phone.errors), file=sys.stderr)
    sys.exit(not good)


if __name__ == "__main__":
    asyncio.run(main())
