"""The game as a page for a phone's browser, where phone/build has made one."""

import pathlib

from aiohttp import web

PAGE = pathlib.Path(__file__).resolve().parents[3] / "build/phone/www"


def add(app):
    async def page(request):
        return web.FileResponse(PAGE / "index.html")

    if PAGE.exists():
        app.router.add_get("/play", page)
        app.router.add_static("/page", PAGE)
