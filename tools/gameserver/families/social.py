"""The social network's pictures: a smile on a ground that tells accounts apart."""

import colorsys
import struct
import zlib

from aiohttp import web

SIZE = 128
SKIN, LINE = (255, 214, 120), (74, 37, 69)


def colour_at(x: float, y: float, ground: tuple) -> tuple:
    """Counted from the middle; the edge is at 1."""
    distance = (x * x + y * y) ** 0.5
    is_eye = (abs(x) - 0.26) ** 2 / 0.006 + (y + 0.16) ** 2 / 0.016 < 1
    is_mouth = 0.1 < y and 0.36 < (x * x + (y - 0.02) ** 2) ** 0.5 < 0.44
    if distance > 0.74:
        return ground
    return LINE if distance > 0.68 or is_eye or is_mouth else SKIN


def draw(number: int) -> bytes:
    ground = tuple(int(255 * part) for part in colorsys.hsv_to_rgb(number * 0.381 % 1, 0.5, 0.95))
    rows = bytearray()
    for row in range(SIZE):
        rows.append(0)
        for column in range(SIZE):
            rows += bytes(colour_at(column / SIZE * 2 - 1, row / SIZE * 2 - 1, ground))

    def chunk(name: bytes, data: bytes) -> bytes:
        return struct.pack(">I", len(data)) + name + data + struct.pack(">I", zlib.crc32(name + data))

    head = struct.pack(">IIBBBBB", SIZE, SIZE, 8, 2, 0, 0, 0)
    return b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", head) + chunk(b"IDAT", zlib.compress(bytes(rows))) + chunk(b"IEND", b"")


async def picture(request: web.Request) -> web.Response:
    return web.Response(body=draw(int(request.match_info["account"])), content_type="image/png")


def add(app: web.Application) -> None:
    app.router.add_get(r"/social/{account:\d+}/picture", picture)
