"""How long a page of a board with 100,000 players takes: boards.py SERVER_ADDRESS"""

import json
import sys
import time
import urllib.request

server = sys.argv[1]
LIMIT = 50  # ms


def ask(path: str, body: dict, token: str = "") -> dict:
    request = urllib.request.Request(server + path, json.dumps(body).encode(), {"token": token, "Content-Type": "application/json"})
    return json.load(urllib.request.urlopen(request, timeout=60))


ask("/control", {"events": {"replay": {"hours": 24}}})
login = ask("/auth/user_login_by_device_id", {"user_id": 0, "client_info": {"country": "Peru"}, "device_id": "bench"})["data"]
event = ask("/event-replay/get_current", {}, login["token"])["data"]["id"]
ask("/control", {"boards": {"replay": 100000}})
slowest = 0
for page in (0, 7, 3333):
    ask("/event-replay/get_leaderboard", {"event_id": event, "page": page}, login["token"])
    start = time.perf_counter()
    assert ask("/event-replay/get_leaderboard", {"event_id": event, "page": page}, login["token"])["data"], page
    slowest = max(slowest, (time.perf_counter() - start) * 1000)
print("%-32s%12s%12s" % ("a page of 100,000 players", "%d ms" % LIMIT, "%d ms" % slowest))
sys.exit(slowest >= LIMIT)
