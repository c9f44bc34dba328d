"""What others in the same network get of a game server: network.py SERVER_ADDRESS"""

import json
import pathlib
import sys
import time
import urllib.error
import urllib.request

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[3] / "phone"))
from open import own_address


def ask(address: str, body=None) -> tuple:
    try:
        with urllib.request.urlopen(urllib.request.Request(address, body), timeout=5) as reply:
            return reply.status, reply.read().decode()
    except urllib.error.HTTPError as error:
        return error.code, ""
    except OSError:
        return 0, ""


server = sys.argv[1]
held = urllib.request.urlopen(server + "/control/network", b"")
outside = "http://%s:%s" % (own_address(), held.readline().decode().strip())
assert ask(outside + "/ping") == (200, "pong")
for path, body in (("/control", None), ("/control", b"{}"), ("/control/bodies", None), ("/control/network", b""), ("//control", b"{}")):
    assert ask(outside + path, body)[0] == 404, path
# Phones are told addresses that they can reach; games on this machine keep theirs.
for asked in (outside, server):
    told = json.loads(json.loads(ask(asked + "/remote_config")[1])["api_config_LIVE"])
    assert told["api_url"] == asked, told
held.close()
time.sleep(1)
assert ask(outside + "/ping")[0] == 0, "still open"
assert ask(server + "/ping") == (200, "pong")
