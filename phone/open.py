"""Lets phones in the same network play by way of the game server, until this ends: open.py SERVER_ADDRESS"""

import socket
import subprocess
import sys
import urllib.error
import urllib.request


def own_address() -> str:
    """That of this machine in its network. Nothing is sent: the system only says by which way it would go."""
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as way:
        try:
            way.connect(("192.0.2.1", 9))
            return way.getsockname()[0]
        except OSError:
            sys.exit("This machine is in no network, so no phone can reach it.")


def main(server: str) -> None:
    host = own_address()
    try:
        held = urllib.request.urlopen(server + "/control/network", b"")
    except urllib.error.HTTPError as error:
        sys.exit(error.read().decode())
    address = "http://%s:%s" % (host, held.readline().decode().strip())
    subprocess.run(["qrencode", "-t", "ANSIUTF8", "-m", "2", address], check=False)
    print("Open %s on a phone in the same network, or point its camera at the square." % address)
    print("Others in this network can play too, as long as this runs. Ctrl+C ends it.", flush=True)
    held.read()
    sys.exit("The game server has ended.")


if __name__ == "__main__":
    try:
        main(sys.argv[1])
    except KeyboardInterrupt:
        print()
