"""Plays the first lesson in a browser with a phone's size and touch, closes the page, and sees that the game goes on.

Then it does what phones do: it fills the browser's store, cuts it off and deletes it, types, sleeps, is held upright, opens two pages at
once, downloads a restaurant, and goes on as a player who has come further.

Uses the content and the page that are in build/; needs chromium. Others can drive the page by Phone as well.
"""

import asyncio
import base64
import contextlib
import io
import itertools
import json
import os
import pathlib
import shutil
import sqlite3
import sys
import tempfile
import zipfile
import zlib

import aiohttp

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (844, 390)
STORE = 20_000_000  # bytes that the browser keeps for the page
WHOLE = 300_000  # bytes of a picture in which nothing is missing
HOST = "phone.test"  # browsers allow a page from 127.0.0.1 more than one from another machine
QUIET = ("--disable-gpu", "--disable-quic", "--no-first-run", "--disable-background-networking", "--disable-component-update",
         "--disable-sync", "--mute-audio", "--disable-features=HttpsUpgrades,HttpsFirstBalancedModeAutoEnable")


class Phone:
    """One page. Places are points of the page."""

    def __init__(self, session, socket):
        self.session, self.socket = session, socket
        self.last, self.waiting, self.errors, self.said = 0, {}, [], []
        self.listeners = {}  # by the browser's event
        self.asked = 0  # so often, whether the page may be left
        self.fingers = itertools.count()
        self.reader = asyncio.create_task(self.read())

    async def read(self):
        async for message in self.socket:
            said = json.loads(message.data)
            if "id" in said:
                self.waiting.pop(said["id"]).set_result(said)
            elif said["method"] == "Page.javascriptDialogOpening":
                self.asked += 1
                asyncio.create_task(self.ask("Page.handleJavaScriptDialog", accept=True))
            elif said["method"] in self.listeners:
                self.listeners[said["method"]](said["params"])
            elif said["method"] == "Runtime.exceptionThrown":
                self.errors.append(json.dumps(said["params"])[:1500])
            elif said["method"] == "Runtime.consoleAPICalled":
                self.said.append(" ".join(str(part.get("value", part.get("description"))) for part in said["params"]["args"]))

    async def ask(self, method: str, **params):
        self.last += 1
        answer = self.waiting[self.last] = asyncio.get_running_loop().create_future()
        await self.socket.send_json({"id": self.last, "method": method, "params": params})
        said = await answer
        if "error" in said:
            raise RuntimeError("%s: %s" % (method, said["error"]))
        return said["result"]

    async def value(self, expression: str):
        said = await self.ask("Runtime.evaluate", expression=expression, awaitPromise=True, returnByValue=True)
        if "exceptionDetails" in said:
            raise RuntimeError(json.dumps(said["exceptionDetails"])[:1500])
        return said["result"].get("value")

    async def until(self, expression: str, seconds: float):
        for _ in range(int(seconds * 10)):
            if await self.value(expression):
                return
            await asyncio.sleep(0.1)
        raise TimeoutError("%s: not within %g s" % (expression, seconds))

    async def tap(self, *places, end="touchEnd"):
        """With a finger for each place, all at once. No finger comes twice."""
        fingers = [{"x": x, "y": y, "id": next(self.fingers)} for x, y in places]
        await self.ask("Input.dispatchTouchEvent", type="touchStart", touchPoints=fingers)
        await asyncio.sleep(0.05)
        await self.ask("Input.dispatchTouchEvent", type=end, touchPoints=[])

    async def show(self, width: int = SIZE[0], height: int = SIZE[1]):
        await self.ask("Emulation.setDeviceMetricsOverride", width=width, height=height, deviceScaleFactor=2.6, mobile=True)

    async def go(self, address: str):
        await self.ask("Page.navigate", url=address)
        await self.until("location.href == %s" % json.dumps(address), 10)  # once the page before lets go

    async def look(self, *place) -> bytes:
        """A picture of the page, or of a place in it (x, y, width, height). It is longer the more is seen there."""
        clip = {"clip": {**dict(zip(("x", "y", "width", "height"), place)), "scale": 1}} if place else {}
        return base64.b64decode((await self.ask("Page.captureScreenshot", **clip))["data"])

    async def until_colour(self, x: float, y: float, wanted: tuple, seconds: float):
        for _ in range(int(seconds * 5)):
            picture = await self.look(x, y, 1, 1)
            # A picture's first pixel stands there as it is.
            found = zlib.decompressobj().decompress(picture[picture.index(b"IDAT") + 4:], 4)[1:]
            if all(abs(a - b) < 20 for a, b in zip(found, wanted)):
                return
            await asyncio.sleep(0.2)
        raise TimeoutError("at %g, %g is %s, not %s" % (x, y, tuple(found), wanted))

    async def picture(self, file: str):
        pathlib.Path(file).write_bytes(await self.look())


@contextlib.asynccontextmanager
async def browser(folder: str, *options):
    """Gives a function that opens one more page. Who opens the same folder again has the saved games of before."""
    if os.geteuid() == 0:
        options += ("--no-sandbox",)
    program = await asyncio.create_subprocess_exec(
        shutil.which("chromium") or sys.exit("Please install chromium."), "--headless", "--remote-debugging-port=0",
        "--user-data-dir=" + folder, *QUIET, *options, stderr=asyncio.subprocess.PIPE)
    try:
        while b"DevTools listening" not in (line := await program.stderr.readline()):
            if not line:
                sys.exit("chromium did not start")
        address = "http://" + line.decode().split("ws://")[1].split("/")[0]
        drain = asyncio.create_task(program.stderr.read())
        async with aiohttp.ClientSession() as session:
            async def open_page() -> Phone:
                async with session.put(address + "/json/new?about:blank") as reply:
                    page = await reply.json(content_type=None)
                phone = Phone(session, await session.ws_connect(page["webSocketDebuggerUrl"], max_msg_size=0))
                for part in ("Page", "Runtime"):
                    await phone.ask(part + ".enable")
                await phone.ask("Emulation.setTouchEmulationEnabled", enabled=True)
                await phone.show()
                return phone

            yield open_page
        drain.cancel()
    finally:
        if program.returncode is None:
            program.terminate()
            await program.wait()


PLAYS = "typeof isRunning != 'undefined' && isRunning && $('loading').hidden"
HEARS = "Object.values(Sockets).some(socket => socket.readyState === WebSocket.OPEN)"  # what others say in chat
TAUGHT = """['', '-wal'].some(end => new TextDecoder('latin1').decode(
  Module.FS.readFile('/save/save.db' + end)).includes('"gp_1_1":1'))"""
CHOICE, MINCE, BUN, PAN, PLATE, WALL = (334, 275), (114, 362), (185, 362), (165, 287), (500, 315), (420, 30)
CLOSE, OVEN, OVEN_TIME = (607, 68), (37, 149), (285, 98, 75, 16)
ASIDE, MENU, PROFILE, NAME = (60, 300), (809, 26), (713, 26), (482, 95)
# Places with the colours that show what is there.
CHOICE_SHOWN, PRESENT_SHOWN, OVEN_SHOWN = (260, 274, (232, 235, 240)), (323, 171, (241, 96, 77)), (200, 150, (255, 249, 226))
OVEN_DONE = (262, 318, (103, 203, 69))


@contextlib.asynccontextmanager
async def game_server():
    """Gives the port at which others in the network reach it, and a function that steers it."""
    server = await asyncio.create_subprocess_exec(
        "/usr/bin/python3", str(HERE.parent / "tools/gameserver/server.py"), "--port", "0", stdout=asyncio.subprocess.PIPE)
    try:
        own = (await server.stdout.readline()).decode().split()[-1]
        async with aiohttp.ClientSession(own, timeout=aiohttp.ClientTimeout(None)) as host, host.post("/control/network") as held:
            async def steer(**wishes) -> None:
                async with host.post("/control", json=wishes) as reply:
                    assert reply.status == 200, wishes

            yield int(await held.content.readline()), steer
    finally:
        server.kill()
        await server.wait()


async def cook(phone: Phone) -> None:
    """Taps with two thumbs where the lesson's hand may be, until it has been followed to the end."""
    for _ in range(40):
        for places in ((CHOICE, WALL), (MINCE, BUN), (PAN, PLATE)):
            await phone.tap(*places)
            await asyncio.sleep(0.4)
        if await phone.value(TAUGHT):
            return
    raise TimeoutError("the first lesson does not end")


async def fill_store(phone: Phone) -> None:
    """The game hears that nothing can be saved, and that there is room again."""
    await phone.value("Module._BrowserKept(true)")  # its first call replaces it, and would the listener
    await phone.value("{ const kept = Module._BrowserKept; Module._BrowserKept = is => { window.isKept = !!is; kept(is); }; } 0")
    await phone.value("Module.FS.writeFile('/save/large', new Uint8Array(%d).map(() => Math.random() * 256)); keepFiles(); 0" % (STORE * 3 // 2))
    await phone.until("window.isKept === false", 60)
    await phone.value("Module.FS.unlink('/save/large')")
    await phone.until("window.isKept", 60)


STORED = """new Promise((done, failed) => {
  const open = indexedDB.open('/save');
  open.onerror = () => failed(open.error);
  open.onsuccess = () => {
    const found = open.result.transaction('FILE_DATA').objectStore('FILE_DATA').getKey('/save/%s');
    found.onsuccess = () => { open.result.close(); done(!!found.result); };
  };
})"""
KEEP = "Module.FS.writeFile('/save/%s', 'x'); await keepFiles();"


async def cut_store(phone: Phone) -> None:
    """Browsers do so to a page in the background. What is saved from then on is kept, as is what is saved during a saving."""
    await phone.value("(async () => { keepFiles(); %s })()" % KEEP % "late")
    assert await phone.value(STORED % "late"), "what was saved meanwhile is lost"
    # Between two savings: one that is cut itself is an error on the page.
    await phone.until("!keeping && (Object.values(Module.FS.filesystems.IDBFS.dbs)[0].close(), true)", 30)
    await phone.value("(async () => { %s })()" % KEEP % "cut")
    assert await phone.value(STORED % "cut"), "what was saved after the cut is lost"


async def go_back_upright(phone: Phone) -> None:
    """Whoever puts the phone upright and goes back by mistake is still there."""
    await phone.show(*reversed(SIZE))
    await phone.until("!$('upright').hidden", 5)
    await phone.value("history.back()")
    await asyncio.sleep(0.5)
    await phone.show()
    await phone.until("$('upright').hidden && history.state === 'game'", 5)


async def open_two(open_page, server: str) -> Phone:
    """Only one of them plays. Gives that one."""
    phones = [await open_page(), await open_page()]
    await asyncio.gather(*(phone.go(server + "/play") for phone in phones))
    for phone in phones:
        await phone.until("typeof isRunning != 'undefined' && (isRunning || isStopped)", 60)
    await asyncio.sleep(1)
    stopped = [await phone.value("!$('stopped').hidden") for phone in phones]
    assert sorted(stopped) == [False, True], "one of two pages says that it has stopped: %s" % stopped
    return phones[stopped.index(False)]


async def leave_to(newer: Phone, older: Phone, server: str) -> None:
    """The page that was opened last plays, and the other one's game is not written over its own."""
    await newer.ask("Page.bringToFront")
    await newer.go(server + "/play")
    await newer.until(PLAYS, 60)
    assert await older.value("!$('stopped').hidden")
    await older.value("(async () => { %s })()" % KEEP % "older")
    assert not await newer.value(STORED % "older"), "an older page has saved"


async def break_down(phone: Phone) -> None:
    """A frame that ends in an error is the last, and the player is told."""
    await phone.value("$('canvas').getContext('webgl2').clear = () => { throw new Error('broken on purpose') }; 0")
    await phone.until("!$('stopped').hidden", 10)
    assert "Something went wrong" in await phone.value("stoppedText.textContent")


async def download(phone: Phone, port: int) -> None:
    async with phone.session.get("http://127.0.0.1:%d/files/packages/restaurant3.zip" % port, headers={"Accept": "*/*; pictures=packed"}) as reply:
        size = sum(entry.file_size for entry in zipfile.ZipFile(io.BytesIO(await reply.read())).infolist())
    assert size < 15e6, "a restaurant takes %d MB of a phone's memory" % (size / 1e6)


async def lack_one(phone: Phone, server: str) -> None:
    """Whoever can't play is told why."""
    hidden = await phone.ask("Page.addScriptToEvaluateOnNewDocument", source="delete window.BroadcastChannel")
    await phone.go(server + "/play")
    await phone.until("window.stopped?.hidden === false", 10)
    assert await phone.value("stoppedText.textContent") == "Your phone's software is too old for the game. Please update it!"
    await phone.ask("Page.removeScriptToEvaluateOnNewDocument", **hidden)


# Who has come to the second restaurant, has used the oven, and gets a present from the server.
FURTHER = {"cr_i": {"lv1": 9, "u1": 1, "lv2": 5, "u2": 1}, "common_i": {"cce_first": 1}, "map2_i": {"reward_unlock": 1}}
PUT = """new Promise((done, failed) => {
  const open = indexedDB.open('/save');
  open.onerror = () => failed(open.error);
  open.onsuccess = () => {
    const change = open.result.transaction('FILE_DATA', 'readwrite'), files = change.objectStore('FILE_DATA');
    files.clear();
    files.put({ timestamp: new Date, mode: 0o100644, contents: Uint8Array.from(atob('%s'), byte => byte.charCodeAt(0)) }, '/save/save.db');
    change.oncomplete = () => { open.result.close(); done(); };
  };
})"""


async def go_further(phone: Phone, server: str) -> None:
    lessons = json.loads((HERE.parent / "content/tables/table_tutorial_map.json").read_text())
    saved = {**FURTHER, "tutorial": {lesson["save_key"]: 1 for lesson in lessons}}
    game = sqlite3.connect(":memory:")
    game.execute("CREATE TABLE value (key TEXT PRIMARY KEY, value) WITHOUT ROWID")
    game.executemany("INSERT INTO value VALUES (?, ?)", [(key, json.dumps(value)) for key, value in saved.items()])
    game.commit()
    await phone.ask("Network.clearBrowserCookies")  # by which the server would know somebody else
    await phone.go(server + "/ping")
    await phone.value(PUT % base64.b64encode(game.serialize()).decode())
    await phone.go(server + "/play")
    await phone.until(PLAYS, 60)


async def lose_finger(phone: Phone) -> None:
    """Some browsers don't tell that a finger has left."""
    await phone.value("addEventListener('touchend', event => event.stopImmediatePropagation(), { capture: true, once: true })")
    await phone.tap(WALL)


async def see_present_and_oven(phone: Phone) -> None:
    """The popup that the server sends has its picture, and the oven behind it goes on."""
    await phone.until_colour(*PRESENT_SHOWN, 40)
    await phone.tap(CLOSE)
    for tries_left in reversed(range(4)):  # on a busy machine the popup is still closing
        await asyncio.sleep(1.5)
        await lose_finger(phone)
        await phone.tap(OVEN)
        try:
            await phone.until_colour(*OVEN_SHOWN, 5)
            break
        except TimeoutError:
            if not tries_left:
                raise
    await asyncio.sleep(1)
    before = await phone.look(*OVEN_TIME)
    for _ in range(20):
        await asyncio.sleep(0.5)
        if before != await phone.look(*OVEN_TIME):
            return
    raise AssertionError("the oven's time stands still")


async def type_name(phone: Phone) -> None:
    """The keyboard comes with each tap on a field, and holds what the game took of a text."""
    for place in (ASIDE, MENU, PROFILE, NAME):
        await phone.tap(place)
        await asyncio.sleep(1.5)
    await phone.until("!$('typing').hidden", 5)
    await phone.value("$('typed').select()")
    await phone.ask("Input.insertText", text="A#nn")
    await phone.until("$('typed').value === 'Ann'", 5)
    await phone.value("$('typed').focus = () => { window.isAsked = true; }; 0")  # the phone had put it away
    await phone.tap(NAME)
    await phone.until("window.isAsked", 5)
    await phone.tap(ASIDE, end="touchCancel")  # a way of the phone's own, which closes nothing
    await asyncio.sleep(1)
    await phone.tap(NAME)
    await phone.until("!$('typing').hidden", 5)


async def sleep(phone: Phone, steer, hours: int) -> None:
    """A phone's steady clock stands still meanwhile."""
    hide = "Object.defineProperty(document, 'hidden', { configurable: true, value: %s }); document.dispatchEvent(new Event('visibilitychange'));"
    await phone.value(hide % "true")
    await steer(clock=hours * 3600)
    await phone.value("{ const now = Date.now; Date.now = () => now() + %d; } %s" % (hours * 3_600_000, hide % "false"))


async def forget(phone: Phone, server: str) -> None:
    """Some browsers delete all that a page has stored, but for the server's cookies. A guest's game comes back."""
    await phone.go("about:blank")
    await phone.ask("Storage.clearDataForOrigin", origin=server, storageTypes="indexeddb,local_storage")
    await phone.go(server + "/play")
    await phone.until(PLAYS, 60)
    assert not await phone.value(TAUGHT), "nothing was deleted"
    await phone.until_colour(*CHOICE_SHOWN, 20)
    await phone.tap(CHOICE)
    await phone.until(TAUGHT, 30)


async def main() -> None:
    with tempfile.TemporaryDirectory(ignore_cleanup_errors=True) as folder:
        async with game_server() as (port, steer), browser(folder, "--host-resolver-rules=MAP %s 127.0.0.1" % HOST) as open_page:
            server = "http://%s:%d" % (HOST, port)
            phone = await open_page()
            try:
                await lack_one(phone, server)
                # From the start: the browser remembers for a while how much room there was.
                await phone.ask("Storage.overrideQuotaForOrigin", origin=server, quotaSize=STORE)
                await phone.go(server + "/play")
                assert not await phone.value("isSecureContext"), "phones in a home network get no such page"
                await phone.until(PLAYS, 60)
                assert len(await phone.look()) > WHOLE, "the first sight is half drawn"
                await cook(phone)
                await phone.until("!Module.keepSoon && !keeping", 30)  # the browser's store has it
                await phone.go("about:blank")
                assert phone.asked, "a level is left without a question"
                await phone.go(server + "/play")
                await phone.until(PLAYS, 60)
                assert await phone.value(TAUGHT), "what was learnt is forgotten"
                await fill_store(phone)
                await cut_store(phone)
                await forget(phone, server)
                await go_further(phone, server)
                await phone.until(HEARS, 20)
                await phone.until_colour(*CHOICE_SHOWN, 20)
                await phone.tap(CHOICE)
                await see_present_and_oven(phone)
                await type_name(phone)
                await phone.go("about:blank")
                await phone.go(server + "/play")
                await see_present_and_oven(phone)
                await go_back_upright(phone)
                await sleep(phone, steer, 8)
                await phone.until_colour(*OVEN_DONE, 20)
                await phone.go("about:blank")
                older = await open_two(open_page, server)
                await leave_to(phone, older, server)
                await download(phone, port)
                assert not phone.errors, phone.errors
                await break_down(phone)
            except Exception:
                await phone.picture(str(HERE.parent / "build/phone/failed.png"))
                print("\n".join(phone.said[-30:]), file=sys.stderr)
                raise
    print("The phone's page plays and remembers.")


if __name__ == "__main__":
    asyncio.run(main())
