#!/usr/bin/env python3
"""Gathers what the robot reached, one file for each restaurant ("scores-2"), into reached.json: for each level what the
middling ones of nine plays reached, with quick hands and slower ones."""
import json
import pathlib
import sys

REACHED = pathlib.Path(__file__).with_name("reached.json")
restaurants = json.loads(REACHED.read_text()) if REACHED.exists() else {}
for file in sys.argv[1:]:
    rows = [line.split() for line in pathlib.Path(file).read_text().splitlines()]
    plays = {}
    for level, *scores in rows:
        plays.setdefault(int(level), []).append([int(score) for score in scores])
    restaurants[file.rsplit("-", 1)[-1]] = {str(level): [sum(sorted(column)[3:6]) / 3 for column in zip(*plays[level])] for level in sorted(plays)}
lines = ",\n".join(f' "{number}": {json.dumps(scores)}' for number, scores in sorted(restaurants.items()))
REACHED.write_text("{\n" + lines + "\n}\n")
