#!/usr/bin/python3
"""Reads what the twins of tools/robot/month said, and tells what a kill cost or gave.

    kills.py FOLDER/kills

"lost" was saved when the game was killed, and gone afterwards. What a twin has more, or what it has in part, mostly comes from
arriving on the map once more: a gift that was due is paid, a quest is chosen. Each such way is shown once, with an example, to
be looked at: a gain must come with its mark.
"""

import collections
import json
import pathlib
import re
import sys

# Logins, the journal of what is not sent yet, downloads, and when something was seen last.
OF_EACH_START = re.compile(r"Sync|FORCE_CATE|remote_api_config|dl_i/|LAST_TIME|event_show_times|common_[is]/|tutorial/")
BALANCES = re.compile(r"cr_i/(pg|c\d+|pdg|ick|dbc|fzc|ise|gcy|nbt|heart|card_deco|fc)$|minigame/(ruby|stone)|ocean_i/(shell|fish)")


def of_play(values: dict) -> dict:
    return {key: value for key, value in values.items() if not OF_EACH_START.match(key)}


def main() -> int:
    twins = [json.loads(line) for line in pathlib.Path(sys.argv[1]).read_text().splitlines()]
    failed = [twin for twin in twins if "failed" in twin]
    lost = [twin for twin in twins if of_play(twin.get("lost", {}))]
    ways = collections.defaultdict(list)
    for twin in twins:
        other = {key: value for key, value in of_play(twin.get("other", {})).items() if not re.match("achi/|daily_quest", key)}
        changed = {key for key in other if BALANCES.match(key) and not other[key].endswith("| ")}
        if changed:
            ways[frozenset(re.sub(r"\d+", "N", key) for key in other)].append((twin["what"], other))
    print("%d kills, %d games compared, %d failed, %d lost something" % (
        sum(twin["kills"] for twin in twins), len(twins), len(failed), len(lost)))
    for twin in failed + lost:
        print("  ", twin["what"], twin.get("failed", ""), of_play(twin.get("lost", {})))
    print("balances that neither the tap before nor after had, in %d ways:" % len(ways))
    for found in sorted(ways.values(), key=len, reverse=True):
        what, other = found[0]
        print("%6d  %s" % (len(found), what))
        for key, value in other.items():
            print("          %-28s %s" % (key, value[:140]))
    return 1 if failed or lost else 0


if __name__ == "__main__":
    sys.exit(main())
