"""Remote values, the list of downloadable files, and the files themselves."""

import json
import os
import pathlib
import zlib

from aiohttp import web

BUILT_IN_VERSION = 10303000
PHONE_PACKAGES = pathlib.Path(__file__).resolve().parents[3] / "build/phone/packages"

# A full-screen advert comes up after some won levels, and nowhere else. Without a video a friendly task may pay.
ADVERT_RULES = {
    "default_ads": {
        "min_level": 20,
        "min_seconds": 300,
        "showAdsInterType": 1,
        "place_enable": ["Win"],
        "place_ignore": ["UIGameWin(Clone)_Close", "UIGameLose(Clone)_Open", "UIUpgrade(Clone)_Open"],
        "limitAdsCloseIAP": 2,
        "use_happiness_limit": 3,
    }
}


def list_files(state) -> list:
    """One record for each package that the pack tool made, with this server's address in it."""
    records = []
    for file in sorted((state.content / "packages").glob("*.json")):
        record = json.loads(file.read_text())
        record["path_download"] = "%s/files/packages/%s" % (state.address, record["file_name"])
        records.append(record)
    return records


def list_text(state) -> str:
    return json.dumps(list_files(state))


def built_in_values(state) -> dict:
    # The version changes whenever the list does, which makes every game read it again.
    version = BUILT_IN_VERSION + 1 + zlib.crc32(list_text(state).encode()) % 900_000
    return {
        "remote_db_android_live": {
            "file_key": "remote_config133",
            "file_name": "remote_config.json",
            "path_download": state.address + "/files/remote_config.json",
            "path_save": "remote_config",
            "version": version,
        },
        "api_config_LIVE": {
            "api_url": state.address,
            "api_socket_url": state.address.replace("http", "ws", 1) + "/socket.io/",
            "api_get_country": state.address + "/json?fields=status,country,city,countryCode",
        },
        "config_ads_android": ADVERT_RULES,
    }


async def remote_config(request: web.Request) -> web.Response:
    state = request.app["state"]
    values = {**built_in_values(state), **{key: value for key, value in state.values.items() if value is not None}}
    return web.json_response({key: value if isinstance(value, str) else json.dumps(value) for key, value in values.items()})


def packed(request: web.Request, plain: pathlib.Path) -> pathlib.Path | None:
    """The same with packed pictures, for who asks for them, where phone/build has made one of it."""
    found = PHONE_PACKAGES / plain.name
    is_wanted = "pictures=packed" in request.headers.get("Accept", "")
    return found if is_wanted and found.is_file() and found.stat().st_mtime > plain.stat().st_mtime else None


async def file(request: web.Request) -> web.StreamResponse:
    state = request.app["state"]
    path = request.match_info["path"]
    if path in state.files:
        return web.Response(body=state.files[path])
    if path == "remote_config.json":
        return web.Response(text=list_text(state))
    folder = (state.content / "packages").resolve()
    found = (state.content / path.replace("\0", "?")).resolve()
    # Only packages are given out, wherever a path may point.
    if folder not in found.parents or not os.path.isfile(found):
        raise web.HTTPNotFound(text="no such file")
    return web.Response(body=(packed(request, found) or found).read_bytes())


async def ping(_: web.Request) -> web.Response:
    return web.Response(text="pong")


def add(app: web.Application) -> None:
    app.router.add_get("/ping", ping)
    app.router.add_get("/remote_config", remote_config)
    app.router.add_get("/files/{path:.+}", file)
