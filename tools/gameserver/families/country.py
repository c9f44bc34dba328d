"""Where the player is: the public look-up by address, and the game server's own."""

from aiohttp import web

PLACE = {
    "status": "success",
    "country": "Vietnam",
    "countryCode": "VN",
    "city": "Hanoi",
    "timezone": "Asia/Ho_Chi_Minh",
    "offset": 25200,
}


async def look_up(request: web.Request) -> web.Response:
    place = {**PLACE, **request.app["state"].country}
    wanted = [name for name in request.query.get("fields", "").split(",") if name]
    return web.json_response({name: value for name, value in place.items() if not wanted or name in wanted})


async def player_country(_: web.Request) -> web.Response:
    return web.json_response({name: PLACE[name] for name in ("status", "country", "countryCode", "city")})


def add(app: web.Application) -> None:
    app.router.add_get("/json", look_up)
    app.router.add_post("/player/country", player_country)
