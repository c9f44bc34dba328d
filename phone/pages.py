"""Makes the page's parts of the packed content and the program: pages.py CONTENT PROGRAM_FOLDER WWW

A part is named by the hash of what is in it, so that browsers keep it for good. What the first lesson shows is loaded before
the game begins, small files in one piece; the rest follows while it is played.
"""

import gzip
import hashlib
import json
import pathlib
import sys
import time

HERE = pathlib.Path(__file__).resolve().parent
LARGE = 20_000
FIRST = ("fonts/Quicksand", "atlas/start", "atlas/common", "atlas/atlas1.", "atlas/customers", "atlas/device", "atlas/general")
OLD = 7 * 24 * 3600  # a page that is still open may ask for a part of the build before


def main(content: pathlib.Path, program: pathlib.Path, www: pathlib.Path) -> None:
    www.mkdir(parents=True, exist_ok=True)
    made = set()

    def write(name: str, data: bytes) -> None:
        """Whole or not at all: what has its name is never written again."""
        (www / (name + ".new")).write_bytes(data)
        (www / (name + ".new")).rename(www / name)

    def part(data: bytes, ending: str) -> dict:
        name = hashlib.sha256(data).hexdigest()[:20] + ending
        made.update((name, name + ".gz"))
        if not (www / name).exists():
            packed = gzip.compress(data, 9, mtime=0)
            if len(packed) < len(data) * 0.95:
                write(name + ".gz", packed)
            write(name, data)
        return {"name": name, "size": len(data)}

    first, rest, small, texts = {}, {}, [], b""
    for file in sorted(path for path in content.rglob("*") if path.is_file()):
        name, data = str(file.relative_to(content)), file.read_bytes()
        if len(data) < LARGE or file.suffix not in (".webp", ".sound", ".ttf"):
            small.append(["/content/" + name, len(data)])
            texts += data
        else:
            (first if name.startswith(FIRST) else rest)["/content/" + name] = part(data, file.suffix)
    parts = {
        "program": part((program / "phone.wasm").read_bytes(), ".wasm"),
        "code": part((program / "phone.js").read_bytes(), ".js"),
        "small": part(json.dumps(small).encode() + b"\n" + texts, ".pack"),
        "first": first,
        "rest": rest,
    }
    page = (HERE / "index.html").read_text()
    page = page.replace("PARTS = {}", "PARTS = " + json.dumps(parts))
    for script in ("page.js", "needs.js"):
        page = page.replace("/* %s */" % script, (HERE / script).read_text())
    write("index.html", page.encode())
    for file in www.iterdir():
        if file.name not in made | {"index.html"} and file.stat().st_mtime < time.time() - OLD:
            file.unlink()


if __name__ == "__main__":
    main(*map(pathlib.Path, sys.argv[1:]))
