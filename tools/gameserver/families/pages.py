"""The publisher's web pages, to which the game's buttons lead."""

from aiohttp import web

# In English and Vietnamese.
PAGES = {
    "privacy": (
        "We keep your name, your picture and your progress, so that you can play on any device. Other players see your "
        "name, picture and level on boards and in teams. Nobody outside the game gets them.",
        "Chúng tôi lưu tên, ảnh và tiến trình của bạn để bạn chơi được trên mọi thiết bị. Người chơi khác thấy tên, ảnh và "
        "cấp của bạn trên bảng xếp hạng và trong đội. Không ai ngoài trò chơi nhận được chúng.",
    ),
    "fans": (
        "Recipes, contests and gift codes: meet the other chefs here! Type JOINFEED into the game's settings for a small gift.",
        "Công thức, cuộc thi và mã quà tặng: gặp gỡ các đầu bếp khác ở đây! Nhập JOINFEED trong phần cài đặt của trò chơi để "
        "nhận một món quà nhỏ.",
    ),
}


async def show(request: web.Request) -> web.Response:
    texts = PAGES.get(request.match_info["name"])
    if not texts:
        raise web.HTTPNotFound()
    return web.Response(text="<!doctype html><meta charset=utf-8><p lang=en>%s</p><p lang=vi>%s</p>" % texts, content_type="text/html")


def add(app: web.Application) -> None:
    app.router.add_get("/pages/{name}", show)
