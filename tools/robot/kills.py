#!/usr/bin/python3
"""Reads what the twins of tools/robot/month said, and tells whether a kill cost or gave anything.

    kills.py FOLDER/kills

Lost is what was saved when the game was killed, and gone afterwards. A twin may have more than the game beside it: it arrives on
the map once more, where gifts that are due are paid. Then it also has the gift's mark; a gain without one came from nowhere.
"""

import json
import pathlib
import re
import sys

# Logins, the journal of what is not sent yet, downloads, what was seen, and what grows back with time.
OF_EACH_START = re.compile(r"Sync|FORCE_CATE|remote_api_config|dl_i/|LAST_TIME|event_show_times|common_[is]/|tutorial/|"
                           r"cr_i/heart|.*/ticket|.*/time_recovery|mr_i/")
BALANCES = re.compile(r"cr_i/(pg|c\d+|pdg|ick|dbc|fzc|ise|gcy|nbt|nmt|nmc|nsc|cce|card_deco|fc|clover|[gs]_loy)$|"
                      r"minigame/(ruby|stone|undo|hint|reset|add_tube)$|ocean_i/(shell|fish)$")
MARKS = re.compile(r"cr_i/(board|quest)|mr_s/rst|.*(claimIdx|star_stage|claim_idx|clm_idx|reward_unlock)$|common_i/(login_fb_reward|dailybonus_idx|ocean_claimed)")


def unexplained(twin: dict) -> dict:
    """Balances that neither the game before the tap nor the one after it had, and why is not to be seen."""
    other, due = twin.get("other", {}), twin.get("old", {})
    isPaid, isDue = (any(MARKS.match(key) for key in part) for part in (other, due))
    found = {}
    for key, value in other.items():
        before, after, has = (int(number or 0) for number in re.split(" > | \\| ", value)) if BALANCES.match(key) else (0, 0, 0)
        if has in (before, after):
            continue
        # More: a gift was paid on arriving. Less: it is still due.
        if (has > max(before, after) and not isPaid) or (has < max(before, after) and not (isPaid or isDue)):
            found[key] = value
    return found


def main() -> int:
    twins = [json.loads(line) for line in pathlib.Path(sys.argv[1]).read_text().splitlines()]
    bad = []
    for twin in twins:
        lost = {key: value for key, value in twin.get("lost", {}).items() if not OF_EACH_START.match(key)}
        strange = unexplained(twin)
        if "failed" in twin or lost or strange:
            bad.append((twin["what"], twin.get("failed", ""), lost, strange))
    print("%d kills, %d games compared, %d are not as they should be" % (sum(twin["kills"] for twin in twins), len(twins), len(bad)))
    for what in bad:
        print("  ", *what)
    return 1 if bad else 0


if __name__ == "__main__":
    sys.exit(main())
