"""The game as a page for a phone's browser, where phone/build has made one."""

import os
import pathlib

from aiohttp import web

PAGE = pathlib.Path(__file__).resolve().parents[3] / "build/phone/www"


def add(app):
    async def begin(_: web.Request) -> web.StreamResponse:
        raise web.HTTPFound("/play")

    async def page(_: web.Request) -> web.StreamResponse:
        if not (PAGE / "index.html").exists():
            raise web.HTTPNotFound(text="./play --phone makes this page")
        return web.FileResponse(PAGE / "index.html", headers={"Cache-Control": "no-cache"})

    async def part(request: web.Request) -> web.StreamResponse:
        # Its name changes with what is in it, so nobody needs to ask for it twice.
        file = PAGE / request.match_info["name"]
        if not os.path.isfile(file):
            raise web.HTTPNotFound()
        return web.FileResponse(file, headers={"Cache-Control": "public, max-age=31536000, immutable"})

    async def tell_time(request: web.Request) -> web.StreamResponse:
        """For a page whose own clock has slept: milliseconds since 1970."""
        return web.Response(text="%d" % (request.app["state"].now().timestamp() * 1000))

    app.router.add_get("/", begin)
    app.router.add_get("/time", tell_time)
    app.router.add_get("/play", page)
    app.router.add_get(r"/page/{name:[0-9a-f]+\.\w+}", part)
