"""Measures our own work per frame on a slow phone: in levels, on the map, and while each popup opens for the first time.

A slow phone has an eighth of this machine's speed. So the processor time that the page's thread takes for a frame counts eight
times; the browser's own brake would also count what other programs hold it up. Drawing commands are left out, since this machine's
GPU is imitated; all that leads to them counts, and so does handing over pictures. Beside the frames stands the longest task of that
thread, be it a frame with the browser's own part or the saving between two. Each is measured once, and told as it was. So is the
memory, before and after all restaurants are downloaded and played.

Fails when a frame of a level or of the map, or the memory, is over its limit. Needs chromium, and phone/build phone_robot.
"""

import argparse
import asyncio
import contextlib
import dataclasses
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

SLOWER, ALLOWED_MS, ALLOWED_MB, RESTAURANTS = 8, 16, 300, 6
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
  window.textureBytes = new Map();
  const gl = WebGL2RenderingContext.prototype, { texStorage2D, deleteTexture } = gl;
  gl.texStorage2D = function (...all) { textureBytes.set(this.getParameter(this.TEXTURE_BINDING_2D), all[3] * all[4] * 4); texStorage2D.apply(this, all); };
  gl.deleteTexture = function (texture) { textureBytes.delete(texture); deleteTexture.call(this, texture); };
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
    answer = await phone.value("""new Promise(done => todo = () => {
      const bytes = new TextEncoder().encode(%s + '\\0'), at = _malloc(bytes.length);
      HEAPU8.set(bytes, at);
      done(_RobotVisit(at));
      _free(at);
    })""" % json.dumps(place))
    if answer < 0:
        sys.exit("%s: %s" % (place, phone.said[-1]))
    return answer


@dataclasses.dataclass
class Took:
    """Milliseconds on the slow phone."""
    frames: list[float] = dataclasses.field(default_factory=list)
    longest_task: float = 0


@contextlib.asynccontextmanager
async def watch(phone):
    """Gives a Took that is filled in afterwards."""
    took, events, ended = Took(), [], asyncio.Event()
    phone.listeners = {"Tracing.dataCollected": lambda some: events.extend(some["value"]), "Tracing.tracingComplete": lambda _: ended.set()}
    await phone.ask("Tracing.start", traceConfig={"includedCategories": ["devtools.timeline", "disabled-by-default-devtools.timeline"]})
    yield took
    await phone.ask("Tracing.end")
    await ended.wait()
    frames = [event for event in events if event["name"] == "FireAnimationFrame"]
    if not frames:
        sys.exit("The page draws nothing.")
    tasks = [event for event in events if event["name"] == "RunTask" and all(event[key] == frames[0][key] for key in ("pid", "tid"))]
    took.frames = sorted(event.get("tdur", 0) / 1000 * SLOWER for event in frames)
    took.longest_task = max(event.get("tdur", 0) for event in tasks) / 1000 * SLOWER


def tell(name: str, took: Took, limit: float = float("inf")) -> bool:
    frames = took.frames
    print("%-34s%8d%8.1f%8.1f%8.1f%14.1f%s" % (name, len(frames), frames[len(frames) // 2], frames[int(len(frames) * 0.99)], frames[-1],
                                               took.longest_task, "  too long" if frames[-1] > limit else ""), flush=True)
    return frames[-1] <= limit


def popups() -> list[str]:
    screens = HERE.parent / "content/screens"
    paths = sorted(str(file.relative_to(screens).with_suffix("")) for file in (screens / "Prefabs/UI").rglob("UI*.xml"))
    return [path for path in paths if "/GamePlay/" not in path and not path.endswith(("/UIMap", "/UINavi", "/UITopBar"))]


async def play_level(phone, level: str, seconds: int) -> Took:
    await visit(phone, level)
    await asyncio.sleep(2)
    async with watch(phone) as took:
        for _ in range(seconds * 2):
            await phone.value("_RobotPlay(0)")
            await asyncio.sleep(0.5)
    return took


async def open_popup(phone, path: str) -> None:
    async with watch(phone) as took:
        await visit(phone, path)
        await asyncio.sleep(1)
        is_open = await visit(phone, "")
    await visit(phone, "close")
    await asyncio.sleep(0.2)
    name = path.rsplit("/", 1)[-1]
    if is_open:
        tell(name, took)
    else:
        print("%-34s  did not open" % name)


async def tell_memory(phone, when: str) -> bool:
    await phone.ask("HeapProfiler.collectGarbage")
    page = await phone.ask("Runtime.getHeapUsage")  # the files among it
    parts = {"the game's": await phone.value("HEAPU8.length"), "the page's": page["usedSize"] + page["backingStorageSize"],
             "the GPU's": await phone.value("[...textureBytes.values()].reduce((a, b) => a + b, 0)")}
    whole = sum(parts.values()) / 1e6
    print("memory %s: %d MB (%s)%s" % (when, whole, ", ".join("%s %d" % (name, size / 1e6) for name, size in parts.items()),
                                       "  too much" if whole > ALLOWED_MB else ""), flush=True)
    return whole <= ALLOWED_MB


async def play_everywhere(phone) -> None:
    for restaurant in range(2, RESTAURANTS + 1):
        await visit(phone, "download %d" % restaurant)
        for _ in range(120):
            if await visit(phone, "has %d" % restaurant):
                break
            await asyncio.sleep(0.5)
        else:
            sys.exit("Restaurant %d does not arrive." % restaurant)
        await play_level(phone, "level %d 5" % restaurant, 4)
    await visit(phone, "level 1 5")


async def measure(phone, only: str) -> bool:
    is_good = True
    print("%-34s%8s%8s%8s%8s%14s" % ("milliseconds, slowed %d times" % SLOWER, "frames", "median", "99 %", "worst", "longest task"))
    if only in ("", "levels"):
        for level in ("level 1 5", "level 1 20", "level 1 40"):
            is_good &= tell(level, await play_level(phone, level, 25), ALLOWED_MS)
    if only in ("", "memory"):
        is_good &= await tell_memory(phone, "with one restaurant")
        await play_everywhere(phone)
        is_good &= await tell_memory(phone, "with all")
    await visit(phone, "map")
    await asyncio.sleep(5)
    if only in ("", "levels"):
        async with watch(phone) as took:
            await asyncio.sleep(10)
        is_good &= tell("map", took, ALLOWED_MS)
    for path in popups():
        if only in path:
            await open_popup(phone, path)
    if not only:
        is_good &= await tell_memory(phone, "after the popups")
    return is_good


async def main() -> None:
    parser = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    parser.add_argument("only", nargs="?", default="", help='"levels" with the map, "memory", or popups whose path holds this')
    only = parser.parse_args().only
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as folder:
        robot_page(pathlib.Path(folder))
        async with serve(pathlib.Path(folder) / "www") as address, browser(folder + "/browser") as open_page:
            phone = await open_page()
            await phone.ask("Page.addScriptToEvaluateOnNewDocument", source=WATCH)
            await phone.go(address + "/play")
            await phone.until(PLAYS, 60)
            await asyncio.sleep(2)
            await phone.tap(CHOICE)  # about adverts, once and for all
            await asyncio.sleep(2)
            is_good = await measure(phone, only)
            print("\n".join(phone.errors), file=sys.stderr, end="")
    sys.exit(0 if is_good and not phone.errors else 1)


if __name__ == "__main__":
    asyncio.run(main())
