#!/usr/bin/env python3
"""Sums up how different people did in each level ("robot ... people"), and marks what is not as it should be:
  people.py [FILE]"""
import sys

import generate

OFF = 10       # so far may the winners be from their wanted share, in a hundred
MOST_IDLE = 25  # in a hundred of the time, with nothing to do; while one learns:
MOST_IDLE_AT_FIRST = 40
LEAST_REPLAY = 60  # of a hundred win a level that is played again


def main():
    rows = {}
    for line in open(sys.argv[1]) if len(sys.argv) > 1 else sys.stdin:
        number, level, *found = map(float, line.split())
        rows.setdefault((int(number), int(level)), []).append(found)
    print("level  goal          won  wanted  unfair  forbidden  left  seconds  idle  waits  angry  patience")
    faults = 0
    for (number, level), people in sorted(rows.items()):
        share = lambda test: 100 * sum(map(test, people)) / len(people)
        mean = lambda column, scale=1: scale * sum(row[column] for row in people) / len(people)
        won = share(lambda row: row[0])
        marks, goal, wanted, ways = [], "again", None, ()
        if level > generate.LEVELS:
            if won < LEAST_REPLAY:
                marks.append("too hard")
        else:
            kitchen = generate.RESTAURANTS[number]
            goal, ways, is_hard = generate.road_of(kitchen)[level - 1]
            wanted = generate.share_of(kitchen, level)
            if abs(won - wanted) > OFF:
                marks.append("too easy" if won > wanted else "too hard")
            elif won == 100 and level > 5:
                marks.append("nobody loses")
            nothing = mean(6, 100) + mean(7, 100)
            if nothing > (MOST_IDLE_AT_FIRST if level < 4 else MOST_IDLE):
                marks.append("nothing to do")
            goal += "".join(sorted(" " + way for way in ways)) + (" *" if is_hard else "")
        # Whoever served every guest of a coin level has won it. By the clock there is always a next one, so there it means
        # that no order was left when the time was up.
        unfair = share(lambda row: not row[0] and not row[1] and not row[4] and not row[10])
        if unfair and goal.startswith("coin"):
            marks.append("unfair")
        faults += bool(marks)
        print(f"{number:>2} {level:>3} {goal:<13}{won:>4.0f}{wanted or '':>8}{unfair:>8.0f}{share(lambda row: row[1]):>11.0f}{mean(4):>6.1f}"
              f"{mean(5):>9.0f}{mean(6, 100):>6.0f}{mean(7, 100):>7.0f}{mean(8, 100):>7.0f}{mean(9):>10.1f}  {', '.join(marks)}")
    print(f"{len(rows) - faults} of {len(rows)} levels are as they should be")
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main())
