"""Makes the phone's content of the desktop's, with all atlases packed: pack.py CONTENT PHONE_CONTENT PHONE_PACKAGES

A phone holds all its files in memory, so a picture is unpacked only on its way to the GPU. The game server gives these packages
to who asks for them.
"""

import concurrent.futures
import json
import os
import pathlib
import shutil
import subprocess
import sys
import zipfile

BUNDLE = b"BUNDLE1\n"  # see engine/data/Bundle.cpp
PAINTED = "-q 90 -m 6"  # for the paintings behind popups, which have no transparent edges that would show what is lost


def packed(index: bytes, pixels: bytes, how: str = "-lossless -z 4") -> bytes:
    atlas = json.loads(index)
    width, height = atlas["width"], atlas["height"]
    head = b"P7\nWIDTH %d\nHEIGHT %d\nDEPTH 4\nMAXVAL 255\nTUPLTYPE RGB_ALPHA\nENDHDR\n" % (width, height)
    return subprocess.run(["cwebp", "-quiet", *how.split(), "-exact", "-o", "-", "--", "-"], input=head + pixels, stdout=subprocess.PIPE,
                          check=True).stdout


def packed_bundle(bundle: bytes) -> bytes:
    start = len(BUNDLE) + 4
    at = start + int.from_bytes(bundle[len(BUNDLE):start], "little")
    parts = {}
    for name, size in json.loads(bundle[start:at]):
        parts[name] = bundle[at:at + size]
        at += size
    for atlas in [name.removeprefix("pixels/") for name in parts if name.startswith("pixels/")]:
        parts["packed/" + atlas] = packed(parts["atlas/" + atlas], parts.pop("pixels/" + atlas))
    index = json.dumps([[name, len(data)] for name, data in parts.items()]).encode()
    return BUNDLE + len(index).to_bytes(4, "little") + index + b"".join(parts.values())


def make(source: pathlib.Path, target: pathlib.Path) -> None:
    target.parent.mkdir(parents=True, exist_ok=True)
    new = target.with_name(target.name + ".new")  # never half a file under the real name
    if source.suffix == ".rgba":
        how = [PAINTED] if source.name.startswith("scene_") else []
        new.write_bytes(packed(source.with_suffix(".json").read_bytes(), source.read_bytes(), *how))
    elif source.suffix == ".zip":
        with zipfile.ZipFile(source) as plain, zipfile.ZipFile(new, "w") as archive:
            for entry in plain.infolist():
                data = plain.read(entry)
                archive.writestr(entry, packed_bundle(data) if data.startswith(BUNDLE) else data)
    elif source.parent.name == "bundles":
        new.write_bytes(packed_bundle(source.read_bytes()))
    else:
        shutil.copyfile(source, new)
    new.rename(target)


def main(content: pathlib.Path, own: pathlib.Path, packages: pathlib.Path) -> None:
    sources = {packages / file.name: file for kind in ("packages/*.zip", "bundles/*") for file in content.glob(kind)}
    for file in content.rglob("*"):
        name = file.relative_to(content)
        # The game server gives the bundles and packages on request, and a browser has emoji of its own.
        if file.is_file() and name.parts[0] not in ("bundles", "packages") and name.name != "NotoColorEmoji.ttf":
            sources[own / (name.with_suffix(".webp") if name.suffix == ".rgba" else name)] = file
    for file in [*own.rglob("*"), *packages.rglob("*")]:
        if file.is_file() and file not in sources:
            file.unlink()
    with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as workers:
        jobs = [workers.submit(make, source, target) for target, source in sources.items()
                if not target.exists() or target.stat().st_mtime <= source.stat().st_mtime]
        for done, job in enumerate(concurrent.futures.as_completed(jobs), 1):
            job.result()
            print("[%d/%d] Packing the content for phones" % (done, len(jobs)), flush=True)


if __name__ == "__main__":
    main(*map(pathlib.Path, sys.argv[1:]))
