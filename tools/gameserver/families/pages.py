"""The publisher's web pages, to which the game's buttons lead."""

from aiohttp import web

PAGES = {
    "privacy": "We keep your name, your picture and your progress, so that you can play on any device. Nobody else gets them.",
    "fans": "Recipes, contests and gift codes: meet the other chefs here! Type JOINFEED into the game's settings for a small gift.",
}


async def show(request: web.Request) -> web.Response:
    text = PAGES.get(request.match_info["name"])
    if not text:
        raise web.HTTPNotFound()
    return web.Response(text="<!doctype html><meta charset=utf-8><p>%s</p>" % text, content_type="text/html")


def add(app: web.Application) -> None:
    app.router.add_get("/pages/{name}", show)
