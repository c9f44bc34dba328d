"""What a stranger cannot do to a game server and its players: strangers.py CONTENT CASE SECOND

The server runs in this process, where its memory and its pace are at hand, and opens to this machine alone. Its clock begins at
that second since 1970.
"""

import asyncio
import contextlib
import gc
import json
import pathlib
import resource
import subprocess
import sys
import time
import tracemalloc

import aiohttp
from aiohttp import web

sys.dont_write_bytecode = True
sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[3] / "tools/gameserver"))
import server  # noqa: E402
from families import chat, network, people, talk, team  # noqa: E402

EMBLEM = {"frame": 1, "icon": 2, "frame_color": 3, "icon_color": 4}
TEAM = {"name": "Hot Pans", "description": "", "type": team.PRIVATE, "require_level": 0, "avatar": EMBLEM}


class Client:
    def __init__(self, web_session, state):
        self.web, self.state, self.token, self.id = web_session, state, "", 0
        self.server = state.own_address

    async def status(self, method: str, address: str, **more) -> int:
        async with self.web.request(method, address, **more) as reply:
            return reply.status

    async def post(self, path: str, **body) -> dict:
        """The answer; a refusal for one with a status of 400 to 499."""
        async with self.web.post(self.server + path, json=body, headers={"token": self.token}) as reply:
            assert reply.status < 500, (path, str(body)[:200])
            return await reply.json() if reply.status == 200 else {"success": 0}

    @contextlib.asynccontextmanager
    async def opened(self):
        """The address by which others in the network reach the server."""
        async with self.web.post(self.state.own_address + "/control/network") as held:
            yield "http://127.0.0.1:%d" % int(await held.content.readline())

    @contextlib.asynccontextmanager
    async def from_address(self, own: str, server: str):
        """Somebody else in the network."""
        async with aiohttp.ClientSession(server, connector=aiohttp.TCPConnector(local_addr=(own, 0))) as session:
            other = Client(session, self.state)
            other.server = ""
            yield other

    async def player(self, device: str) -> "Client":
        other = Client(self.web, self.state)
        login = await self.post("/auth/user_login_by_device_id", device_id=device, user_id=0)
        other.token, other.id = login["data"]["token"], login["data"]["user_id"]
        return other


async def steering(client: Client) -> None:
    own = client.state.own_address
    assert await client.status("GET", own + "/control") == 200
    assert await client.status("GET", own + "/control/network") == 405, "a game that fetches a picture would open it"
    for header in ({"Origin": "http://evil.example"}, {"Origin": "null"}, {"Host": "evil.example"},
                   {"Host": "localhost.evil.example"}, {"Referer": "http://evil.example/"}, {"Sec-Fetch-Site": "cross-site"}):
        assert await client.status("POST", own + "/control", data="{}", headers=header) == 404, header
    async with client.opened() as opened:
        assert await client.status("GET", opened + "/ping") == 200
        for header in ({}, {"Host": own.removeprefix("http://")}):
            assert await client.status("GET", opened + "/control", headers=header) == 404, header
    eve = await client.player("eve")
    await eve.post("/player/change_profile", fullname="Eve", avatar_id=-1, avatar_url="/social/../control/network")
    assert "control" not in json.dumps(await eve.post("/player/user_info_get_list", user_ids=[eve.id]))


async def guessing(client: Client) -> None:
    """It slows down who does it; neither the owner, on another phone, nor whoever sits at the server's machine."""
    account = (await client.post("/social/login", name="Ann", key="right", is_new=True))["data"]
    async with client.opened() as outside, client.from_address("127.0.0.2", outside) as eve, client.from_address("127.0.0.3", outside) as ann:
        async def log_in(who: Client, key: str) -> dict:
            return await who.post("/social/login", name=" ANN ", key=key, is_new=True)

        assert [(await log_in(eve, str(guess)))["status"] for guess in range(6)] == ["wrong"] * 5 + ["too_often"]
        assert not (await log_in(eve, "right"))["success"]
        assert (await log_in(ann, "right"))["data"] == account
        assert [(await log_in(client, str(guess)))["status"] for guess in range(6)] == ["wrong"] * 6
        assert (await log_in(client, "right"))["data"] == account
        client.state.clock += 61
        assert (await log_in(eve, "right"))["data"] == account


async def hiding(client: Client) -> None:
    eve = await client.player("eve")
    for name in (" ", "\u200b\u200b\u200b", "\u3164\u3164\u3164", "\u2800\ufe0f\u2800"):
        assert (await client.post("/social/login", name=name, key="k", is_new=True))["status"] == "no_name", ascii(name)
        assert not (await eve.post("/player/change_profile", fullname=name, avatar_id=1, avatar_url=""))["success"], ascii(name)
        assert not (await eve.post("/team/create", **{**TEAM, "name": name}))["success"], ascii(name)
    assert (await client.post("/social/login", name="\U0001f355", key="k", is_new=True))["success"]


async def silence(client: Client) -> None:
    """Whoever connects and says nothing shuts nobody out, and not for long anybody else."""
    resource.setrlimit(resource.RLIMIT_NOFILE, (1024, 4096))
    network.LONGEST_SILENCE = 3
    async with client.opened() as outside:
        place = ("127.0.0.1", int(outside.rsplit(":", 1)[1]))
        crowd = subprocess.Popen(  # which has files of its own to open
            [sys.executable, "-c", "import resource, socket, sys; resource.setrlimit(resource.RLIMIT_NOFILE, (4096, 4096));"
             "all = [socket.create_connection(%r) for _ in range(1100)]; print(1, flush=True); sys.stdin.read()" % (place,)],
            stdin=subprocess.PIPE, stdout=subprocess.PIPE)
        try:
            await asyncio.wait_for(asyncio.to_thread(crowd.stdout.readline), 20)
            async with aiohttp.ClientSession(timeout=aiohttp.ClientTimeout(5)) as host:
                assert await Client(host, client.state).status("GET", client.state.own_address + "/ping") == 200
            await asyncio.sleep(network.LONGEST_SILENCE + 1)
            async with aiohttp.ClientSession(timeout=aiohttp.ClientTimeout(5)) as phone:
                assert await Client(phone, client.state).status("GET", outside + "/ping") == 200
        finally:
            crowd.kill()


async def hoarding(client: Client) -> None:
    eve = await client.player("eve")
    text = "x" * 900_000
    assert (await eve.post("/player/set_client_data", common_s={"name": "Eve"}))["success"]
    for part in range(10):
        await eve.post("/player/merge_client_data", common_s={"ch": {str(part): text}})
        await eve.post("/player/set_client_data", **{"item%d" % part: {"a": text}})
    saved = (await eve.post("/player/get_client_data"))["data"]
    assert saved["common_s"]["name"] == "Eve" and len(json.dumps(saved)) < 2_000_000
    for part in range(300):
        await eve.post("/player/log", action="buy", action_data={"a": text if part < 10 else part})
    count, letters = client.state.db.execute("SELECT COUNT(*), SUM(LENGTH(data)) FROM player_log").fetchone()
    assert 50 < count < 300 and letters < 1_000_000, (count, letters)


async def wrong_fields(client: Client) -> None:
    eve = await client.player("eve")
    login = {"device_id": "d", "user_id": 0, "username": "1" * 40, "fullname": "D", "avatar_url": ""}
    for path, good in {
        "/auth/user_login_by_device_id": {"device_id": "d", "user_id": 0, "basic_info": {}},
        "/auth/user_login_by_cloud_username": login,
        "/player/log": {"action": "buy", "action_data": {}},
        "/player/user_info_get_list": {"user_ids": [1]},
        "/player/claim_gift": {"gift_id": 1},
        "/team/get_team_info": {"team_id": 1},
        "/team/suggest_team": {"level": 1, "country": "VN"},
    }.items():
        for field in good:
            for wrong in (None, [[]], {"a": 1}, 1e999, 10**30, [10**30], "\ud800"):
                await eve.post(path, **{**good, field: wrong})
    for folder in ("files/packages", "page"):
        assert await client.status("GET", "%s/%s/%s.js" % (client.server, folder, "a" * 4000)) == 404, folder
    # Nor does anybody else get to see it.
    await eve.post("/team/suggest_team", level=9999, country="VN")
    assert not (await eve.post("/team/top_player", top_type="global", country="x" * 100_000))["success"]
    assert not (await eve.post("/team/create", **{**TEAM, "avatar": {**EMBLEM, "icon": 2**40}}))["success"]
    assert (await eve.post("/team/create", **TEAM))["success"]


async def flooding(client: Client) -> None:
    tracemalloc.start()
    for size in [15_000_000] * 3 + [1_000_000] * 30:
        try:
            await client.status("POST", client.state.own_address + "/player/log", data=b"x" * size)
        except aiohttp.ClientError:
            pass  # it need not listen to the end
    gc.collect()
    assert tracemalloc.get_traced_memory()[0] < 10_000_000, tracemalloc.get_traced_memory()


async def crowding(client: Client) -> None:
    number = (await (await client.player("owner")).post("/team/create", **TEAM))["data"]["team_id"]
    for asker in range(team.MOST_REQUESTS):
        assert (await (await client.player("asker%d" % asker)).post("/team/join", team_id=number, level=30))["success"]
    team.random.random = lambda: 0  # whoever looks for a team finds that one
    client.state.is_alive = True
    await asyncio.sleep(10 * team.PACE)
    # The made ones live on: they come to another team.
    ann = await client.player("ann")
    await ann.post("/team/create", **{**TEAM, "type": team.PUBLIC})
    for _ in range(200):
        if (await ann.post("/team/get_my_team"))["data"]["team_info"]["member"] > 1:
            return
        await asyncio.sleep(team.PACE)
    raise AssertionError("nobody came")


async def helping(client: Client) -> None:
    """Twice in a quarter of an hour somebody of the team needs a life: quests want it. At any hour, however few are awake."""
    ann, state = await client.player("ann"), client.state
    suits = "SELECT team_id FROM team WHERE type = ? ORDER BY require_level"
    number = state.db.execute(suits, (team.PUBLIC,)).fetchone()["team_id"]
    assert (await ann.post("/team/join", team_id=number, level=30))["success"]
    state.is_alive, here = True, {"name": str(number), "type": "team"}
    for _ in range(24):
        helped = 0
        for _ in range(15 * 60 // talk.PACE):
            if helped >= 2:
                break
            with state.transaction():
                talk.look_at(state, number)
            asked = state.db.execute("SELECT * FROM chat WHERE team = ? AND kind = ?", (number, chat.ASK_HEART)).fetchall()
            for message in map(chat.message_of, asked):
                if people.is_made(message["user_id"]) and ann.id not in message["accepted_users"]:
                    helped += (await ann.post("/chat/chat_accept_request_heart", **{**here, "request_id": message["request_id"]}))["success"]
        assert helped >= 2, str(state.now())
        state.clock += 3600


async def borrowing(client: Client) -> None:
    """A guest whose phone has forgotten everything but the server's cookie is back; nobody else gets there by it."""
    async with client.opened() as page, aiohttp.ClientSession(cookie_jar=aiohttp.CookieJar(unsafe=True)) as browser:
        async def log_in(device: str, origin: str = page, user: int = 0) -> dict:
            body = {"device_id": device * 32, "user_id": user}
            async with browser.post(page + "/auth/user_login_by_device_id", json=body, headers={"Origin": origin}) as reply:
                return {**await reply.json(), "cookie": reply.headers.get("Set-Cookie", "")}

        first = await log_in("a")
        guest = first["data"]["user_id"]
        assert "HttpOnly" in first["cookie"] and "SameSite=Strict" in first["cookie"] and "Path=/auth/" in first["cookie"]
        assert (await log_in("b"))["data"]["user_id"] == guest
        neighbour = "http://127.0.0.1:1"
        assert (await log_in("c", neighbour))["data"]["user_id"] != guest, "a page at another port gets in"
        assert "a" * 32 not in json.dumps(client.state.log)
        # Who has an account leaves it with its password alone.
        login = {"device_id": "b" * 32, "user_id": guest, "username": "1" * 40, "fullname": "Ann", "avatar_url": ""}
        assert (await client.post("/auth/user_login_by_cloud_username", **login))["data"]["user_id"] == guest
        second = (await log_in("d"))["data"]["user_id"]
        assert second != guest, "whoever comes next gets in"
        third = (await log_in("b"))["data"]["user_id"]
        assert third not in (guest, second), "who signed out does not begin anew"
        assert (await log_in("e"))["data"]["user_id"] == third, "and loses that game, too"


async def main(content: str, case: str, second: str) -> None:
    network.EVERYWHERE, network.PORTS, team.PACE = "127.0.0.1", [0], 0.02
    app = server.make_app(pathlib.Path(content))
    app["state"].ahead = int(second) - time.time()
    runner = app["runner"] = web.AppRunner(app, access_log=None)
    await runner.setup()
    await web.TCPSite(runner, "127.0.0.1", 0).start()
    app["state"].own_address = "http://127.0.0.1:%d" % runner.addresses[0][1]
    async with aiohttp.ClientSession() as web_session:
        await globals()[case](Client(web_session, app["state"]))


asyncio.run(main(*sys.argv[1:]))
