#!/usr/bin/env python3
"""Gathers what robots reached, one file for each restaurant ("scores-2"), into reached.json: for each level the average score
of each tenth of the players, the worst first; then the same for a second goal, and for the seconds that it took them."""
import json
import pathlib
import sys

REACHED = pathlib.Path(__file__).with_name("reached.json")


def tenths(scores):
    scores = sorted(scores)
    parts = [scores[len(scores) * i // 10:max(len(scores) * (i + 1) // 10, len(scores) * i // 10 + 1)] for i in range(10)]
    return [round(sum(part) / len(part), 1) for part in parts]


restaurants = json.loads(REACHED.read_text()) if REACHED.exists() else {}
for file in sys.argv[1:]:
    plays = {}
    for row in pathlib.Path(file).read_text().splitlines():
        level, *scores = map(int, row.split())
        plays.setdefault(level, []).append(scores)
    restaurants[file.rsplit("-", 1)[-1]] = {str(level): [tenths(column) for column in zip(*plays[level])] for level in sorted(plays)}
levels = lambda scores: ",\n".join(f'  "{level}": {json.dumps(found)}' for level, found in scores.items())
REACHED.write_text("{\n" + ",\n".join(f' "{number}": {{\n{levels(scores)}\n }}' for number, scores in sorted(restaurants.items())) + "\n}\n")
