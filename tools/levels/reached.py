#!/usr/bin/env python3
"""Gathers what robots reached, one file for each restaurant ("scores-2"), into reached.json: for each level the average score
of each tenth of the players, the worst first, the same for a second goal and for their seconds, and how long guests must wait for
as many to win as should."""
import json
import math
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parent))
import generate

REACHED = pathlib.Path(__file__).with_name("reached.json")
SHORTEST, LONGEST = 12, 40


def tenths(scores):
    scores = sorted(scores)
    parts = [scores[len(scores) * i // 10:max(len(scores) * (i + 1) // 10, len(scores) * i // 10 + 1)] for i in range(10)]
    return [round(sum(part) / len(part), 1) for part in parts]


def patience_for(share, plays):
    """By what the patience must be multiplied for so many to win: a logistic curve through who won with how much of it."""
    slope, start = 6.0, 2.0
    for _ in range(400):
        down = [slope * -0.02 + 0.12, 0.0]  # without evidence, twice the patience helps much
        for won, patience in plays:
            error = won - 1 / (1 + math.exp(-(start + slope * math.log(patience))))
            down[0] += error * math.log(patience)
            down[1] += error
        slope, start = max(1, slope + 0.15 * down[0]), start + 0.05 * down[1]
    least, most = min(p for _, p in plays), max(p for _, p in plays)
    return min(most, max(least, math.exp((math.log(share / (100 - share)) - start) / slope)))


if __name__ == "__main__":
    restaurants = json.loads(REACHED.read_text()) if REACHED.exists() else {}
    for file in sys.argv[1:]:
        number, plays = file.rsplit("-", 1)[-1], {}
        kitchen, before = generate.RESTAURANTS[int(number)], restaurants.get(number, {})
        for row in pathlib.Path(file).read_text().splitlines():
            level, won, score, second, seconds, patience = map(float, row.split())
            plays.setdefault(int(level), []).append((won, score, second, seconds, patience))
        for level in sorted(plays):
            found = plays[level]
            waits = before.get(str(level), {}).get("waits", 24) * patience_for(generate.share_of(kitchen, level), [(p[0], p[4]) for p in found])
            before[str(level)] = dict(waits=round(min(LONGEST, max(SHORTEST, waits)), 1),
                                      scores=[tenths(column) for column in list(zip(*found))[1:4]])
        restaurants[number] = before
    levels = lambda scores: ",\n".join(f'  "{level}": {json.dumps(found)}' for level, found in scores.items())
    REACHED.write_text("{\n" + ",\n".join(f' "{number}": {{\n{levels(scores)}\n }}' for number, scores in sorted(restaurants.items())) + "\n}\n")
