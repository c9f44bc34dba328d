#!/usr/bin/python3
"""Reads what the twins of tools/robot/month said, and tells whether a kill cost or gave anything.

    kills.py FOLDER/kills

Lost is what was saved when the game was killed, and gone afterwards. Torn is a twin that has of what a tap changed some as it was
before and some as it was in the end, with the balances alone on their side: a gain without its mark comes again, and a mark without
its gain has cost it. A tap may also begin two steps, each whole with its own mark, and a twin may stand between them.

A twin may have more than the game beside it: it arrives on the map once more, where gifts that are due are paid. Then it also has
the gift's mark; a gain without one came from nowhere.

Marks are not listed: any value is taken for one that is neither a balance, nor a count of something, nor of each start.
"""

import json
import pathlib
import re
import sys

# Logins, the journal of what is not sent yet, downloads, adverts and offers that were seen, and what grows back with time.
OF_EACH_START = re.compile(r"Sync|FORCE_CATE|remote_api_config|dl_i/|LAST_TIME|event_show_times|tutorial/|cr_i/(heart|push$)|.*/ticket|"
                           r".*/time_recovery|common_s/(last_open_time|hdd)|common_i/(hdc|sh_inter)|cr_[if]/(ads_|total_)")
MAY_GO_BACK = re.compile(r"common_[is]/|mr_i/|team_quest_i/intro")  # counts of a day or a visit among them; a new quest is introduced anew
BALANCES = re.compile(r"cr_i/(pg|c\d+|pdg|ick|dbc|fzc|ise|gcy|nbt|nmt|nmc|nsc|cce|card_deco|fc|clover|[gs]_loy)$|"
                      r"minigame/(ruby|stone|undo|hint|reset|add_tube)$|ocean_i/(shell|fish)$")
BOOSTERS = re.compile(r"cr_i/(pdg|ick|dbc|fzc|ise|gcy|nbt|nmt|nmc|nsc|cce)$")
SUMS = re.compile(r"cr_i/(pg_earn|pg_spent|gs_loy)$|common_i/play_count$")
ENCIPHERED = re.compile(r"[\w+/]+=+$")  # keys of points on their way to a board
SCORE = re.compile(r'"(score|sc)":-?\d+')


def is_none(change: str) -> bool:
    """Whether a 0 is written down makes no difference."""
    return set(re.split(r" > | \| ", change)) <= {"", "0"}


def balances(values: dict) -> dict:
    return {key: value for key, value in values.items() if BALANCES.match(key) and not is_none(value)}


def only_counts(change: str) -> bool:
    """Of a goal, "BEFORE > AFTER" or "BEFORE > AFTER | THE TWIN'S": between the last two nothing but its score has changed."""
    one, other = re.split(r" > | \| ", change)[-2:]
    return bool(SCORE.search(change)) and (not one or not other or SCORE.sub("", one) == SCORE.sub("", other))


def has_mark(values: dict) -> bool:
    return any(not (OF_EACH_START.match(key) or BALANCES.match(key) or SUMS.match(key) or only_counts(change))
               for key, change in values.items())


def lost(twin: dict) -> dict:
    # After a kill, points that were being sent go back among those that wait.
    have_moved = any(map(ENCIPHERED.match, twin.get("other", {})))
    return {key: change for key, change in twin.get("lost", {}).items()
            if not (OF_EACH_START.match(key) or MAY_GO_BACK.match(key) or is_none(change) or (have_moved and ENCIPHERED.match(key)))}


def was_drawn_anew(twin: dict) -> bool:
    """Whether boosters came that the game beside it didn't get: those of a gift that is drawn when it is shown."""
    counts = [[int(number or 0) for number in re.split(r" > | \| ", change)]
              for key, change in twin.get("other", {}).items() if BOOSTERS.match(key)]
    return any(has > max(before, after) for before, after, has in counts)


def torn(twin: dict) -> dict:
    """Balances that are old while all the marks are new, or the other way round."""
    old, new = twin.get("old", {}), twin.get("new", {})
    if was_drawn_anew(twin):
        old, new = ({key: change for key, change in side.items() if not BOOSTERS.match(key)} for side in (old, new))
    for side, other_side in (old, new), (new, old):
        if balances(side) and not has_mark(side) and has_mark(other_side):
            return {"old": old, "new": new}
    return {}


def unexplained(twin: dict) -> dict:
    """Balances that neither the game before the tap nor the one after it had, and why is not to be seen."""
    other = twin.get("other", {})
    is_paid, is_due = has_mark(other), has_mark(twin.get("old", {}))
    found = {}
    for key, value in balances(other).items():
        before, after, has = (int(number or 0) for number in re.split(r" > | \| ", value))
        # More: a gift was paid on arriving. Less: it is still due.
        if (has > max(before, after) and not is_paid) or (has not in (before, after) and has < max(before, after) and not (is_paid or is_due)):
            found[key] = value
    return found


def main() -> int:
    twins = [json.loads(line) for line in pathlib.Path(sys.argv[1]).read_text().splitlines()]
    bad = []
    for twin in twins:
        wrong = {"failed": twin.get("failed"), "lost": lost(twin), "torn": torn(twin), "from nowhere": unexplained(twin)}
        if "failed" in twin or any(wrong.values()):
            bad.append((twin["what"], {how: what for how, what in wrong.items() if what}))
    print("%d kills, %d games compared, %d are not as they should be" % (sum(twin["kills"] for twin in twins), len(twins), len(bad)))
    for what in bad:
        print("  ", *what)
    return 1 if bad else 0


if __name__ == "__main__":
    sys.exit(main())
