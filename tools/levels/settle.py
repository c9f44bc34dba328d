#!/usr/bin/env python3
"""Settles what each level asks for and how long its guests wait, from how a crowd of robots did in it ("robot ... trial"):
  settle.py FILE...
So many win as share_of says. Patience changes slowly along the road; the goal is what sets one level apart from the next."""
import json
import math
import operator
import sys

import generate

SHORTEST, LONGEST = 9.5, 42
USUAL_SLOPE, BELIEF = 5, 0.4  # how much patience helps, and how firmly that is believed before there is evidence


def read_plays(files):
    """By restaurant and level: (forbidden, scores, seconds, patience) of each who played."""
    plays = {}
    for file in files:
        for line in open(file):
            number, level, _, forbidden, score, second, _, seconds, _, _, _, waits, _ = map(float, line.split())
            plays.setdefault((int(number), int(level)), []).append((forbidden, (score, second), seconds, waits))
    return plays


def patience_for(share, plays, goal):
    """How long guests must wait for so many to reach the goal: by a logistic curve through who did with how much patience."""
    middle = sum(math.log(play[3]) for play in plays) / len(plays)
    points = [(math.log(play[3]) - middle, not play[0] and all(has >= wanted for has, wanted in zip(play[1], goal))) for play in plays]
    start, slope = 1.0, float(USUAL_SLOPE)
    for _ in range(25):  # Newton's steps
        grad = [-0.02 * start, -BELIEF * (slope - USUAL_SLOPE)]
        a, b, c = 0.02, 0.0, BELIEF
        for x, won in points:
            chance = 1 / (1 + math.exp(-max(-30, min(30, start + slope * x))))
            weight = chance * (1 - chance)
            grad[0] += won - chance
            grad[1] += (won - chance) * x
            a, b, c = a + weight, b + weight * x, c + weight * x * x
        det = a * c - b * b
        start += max(-2, min(2, (c * grad[0] - b * grad[1]) / det))
        slope = max(1.5, slope + max(-2, min(2, (a * grad[1] - b * grad[0]) / det)))
    wanted = middle + (math.log(share / (100 - share)) - start) / slope
    tried = [math.log(play[3]) for play in plays]  # what nobody has played is a guess: it may go a little further each time
    return math.exp(max(min(tried) - 0.1, min(max(tried) + 0.1, wanted)))


def goals_of(level, plays):
    """What may be asked for, from little to all that is ordered."""
    if level.by_clock:
        scores = [sorted(play[1][i] for play in plays) for i in range(len(level.ordered))]
        range_of = [(column[0], column[len(column) * 3 // 4]) for column in scores]
    else:
        range_of = list(zip(level.least(), level.most()))
    goals = []
    for i in range(61):
        goal = [low + (high - low) * i / 60 for low, high in range_of]
        goal = [int(amount // 5 * 5) if level.mode == 0 else int(amount + 1e-6) for amount in goal]
        if goal[0] > 0 and goal not in goals:
            goals.append(goal)
    return goals


def patience_wanted(known):
    """For each level of a restaurant: what the levels around it need on average."""
    wanted = {}
    for level in range(1, generate.LEVELS + 1):
        near = [(math.log(waits), 1 / (1 + abs(other - level))) for other, waits in known.items() if abs(other - level) < 8]
        wanted[level] = math.exp(sum(waits * weight for waits, weight in near) / sum(weight for _, weight in near)) if near else 22
    return wanted


def settle(number, all_plays, before):
    """Levels that nobody played stay as they were settled before, and count as neighbours."""
    kitchen = generate.RESTAURANTS[number]
    levels = {level: generate.Level(number, level) for level in all_plays}
    choices = {}
    for level, plays in all_plays.items():
        share = generate.share_of(kitchen, level)
        reached = lambda goal: sum(all(map(operator.ge, play[1], goal)) for play in plays) / len(plays)
        goals = goals_of(levels[level], plays)  # what hardly anybody got is no matter of patience
        choices[level] = [(patience_for(share, plays, goal), goal) for goal in goals if reached(goal) > 0.4] or [(LONGEST, goals[0])]
    usual = {int(level): found["waits"] for level, found in before.items()}
    usual |= {level: sorted(found)[len(found) // 2][0] for level, found in choices.items()}
    is_usual = lambda level: level > 5 and not {"clock", "leave"} & generate.road_of(kitchen)[level - 1][1]
    wanted = patience_wanted({level: min(LONGEST, max(SHORTEST, waits)) for level, waits in usual.items() if is_usual(level)})
    settled = {}
    for level, plays in all_plays.items():
        calm = 34 if level < 4 else 28 if level < 6 else 0  # the first levels teach
        aim = max(calm, wanted[level])
        # Of several that would do, the one that asks for most.
        off = lambda choice: round(abs(math.log(min(LONGEST, max(SHORTEST, choice[0])) / aim)) * 20)
        waits, goal = min(reversed(choices[level]), key=off)
        if levels[level].by_clock:  # nobody's patience was changed there, so only the goal decides
            share = generate.share_of(kitchen, level)
            reach = lambda goal: 100 * sum(not play[0] and all(map(operator.ge, play[1], goal)) for play in plays) / len(plays)
            waits, goal = plays[0][3], min((goal for _, goal in reversed(choices[level])), key=lambda goal: abs(reach(goal) - share))
        seconds = sorted(play[2] for play in plays)
        settled[str(level)] = dict(waits=round(max(calm, min(LONGEST, max(SHORTEST, waits))), 1), goal=goal,
                                   seconds=math.ceil(seconds[len(seconds) * 97 // 100] * (1.4 if level < 7 else 1.08) / 5) * 5)
    return settled


def write(settled):
    levels = lambda found: ",\n".join(f'  "{level}": {json.dumps(found[level])}' for level in sorted(found, key=int))
    generate.SETTLED.write_text("{\n" + ",\n".join(f' "{number}": {{\n{levels(settled[number])}\n }}' for number in sorted(settled)) + "\n}\n")


if __name__ == "__main__":
    all_settled, crowds = generate.read_settled(), {}
    for (number, level), plays in read_plays(sys.argv[1:]).items():
        crowds.setdefault(number, {})[level] = plays
    for number, plays in crowds.items():
        before = all_settled.setdefault(str(number), {})
        before.update(settle(number, plays, before))
    write(all_settled)
