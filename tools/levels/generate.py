#!/usr/bin/env python3
"""Writes the upgrades, levels and difficulties of the built-in restaurants into content/levels.

A designer changes the tables below and runs this again; what it writes is plain JSON and may be looked at, but not
edited. Prices, times and goals grow together: a level's goal is a share of what its customers are worth."""
import json
import pathlib

OUT = pathlib.Path(__file__).resolve().parents[2] / "content" / "levels"

# name: (unlocked at level, price of the dish's part, seconds to make, how many at once), each for upgrade levels 1 to 3
RESTAURANTS = {
    1: dict(
        items={
            "patty": (1, (6, 8, 10), (0, 0, 0), (1, 1, 1)),
            "bun": (1, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "pan": (1, (0, 0, 0), (5, 4, 3), (1, 2, 2)),
            "plate": (1, (0, 0, 0), (0, 0, 0), (2, 2, 2)),
            "cola": (3, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "soda_machine": (3, (0, 0, 0), (5, 4, 3), (1, 1, 1)),
            "cheese": (6, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "fries": (9, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "fryer": (9, (0, 0, 0), (6, 5, 3.5), (1, 1, 1)),
            "lettuce": (13, (4, 6, 8), (0, 0, 0), (1, 1, 1)),
            "toast": (17, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "egg": (17, (9, 11, 14), (0, 0, 0), (1, 1, 1)),
            "skillet": (17, (0, 0, 0), (5, 4, 3), (1, 1, 1)),
            "bacon": (22, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "donut": (28, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "donut_stand": (28, (0, 0, 0), (7, 5, 4), (1, 2, 3)),
        },
        dishes={
            "burger": ("bun", "patty"),
            "burger_cheese": ("bun", "patty", "cheese"),
            "burger_lettuce": ("bun", "patty", "lettuce"),
            "burger_full": ("bun", "patty", "cheese", "lettuce"),
            "cola": ("cola",),
            "fries": ("fries",),
            "breakfast": ("toast", "egg"),
            "breakfast_bacon": ("toast", "egg", "bacon"),
            "donut": ("donut",),
        },
        cost=60,
    ),
}

MODES = ["gold", "smile", "dish", "food"]


def upgrades(spec):
    rows = []
    for i, (name, (unlock, prices, times, counts)) in enumerate(spec["items"].items()):
        for level in (1, 2, 3):
            coins = 0 if level == 1 else round(spec["cost"] * (1 + unlock / 12) * (1 if level == 2 else 2.4) / 5) * 5
            rows.append(dict(
                id=i + 1, configName=name, img=name, level=level, unlockAt=unlock, recommend=level,
                productionTime=times[level - 1], foodPrice=prices[level - 1], quantity=counts[level - 1],
                costCoin=coins, costGem=0 if level < 3 else 5, timeDelivery=0, coinDelivery=0, gemDelivery=0,
                tab=0 if any(times) or name == "plate" else 1, row=i // 4, col=i % 4))
    progress = [dict(id=i + 1, score=s, reward=[dict(type=1, number=g)]) for i, (s, g) in enumerate([(6, 5), (14, 10), (24, 15), (32, 25)])]
    return dict(exchangeRate=20, auto_upgrade=0, data=rows, data_progress=progress)


def prices_at(spec, level):
    """What each dish brings with the upgrades that a player has by then: about one bought for each level."""
    bought = 2 if level > 14 else 1
    found = {}
    for dish, parts in spec["dishes"].items():
        if all(spec["items"][part][0] <= level for part in parts):
            found[dish] = sum(spec["items"][part][1][bought - 1] for part in parts)
    return found


def hard_of(level):
    """Difficulty rises, breathes every fifth level, and rises again."""
    return max(1, min(8, 1 + (level - 1) // 5 - (1 if level % 5 == 1 and level > 1 else 0)))


def make_level(spec, level):
    prices = prices_at(spec, level)
    mean = sum(prices.values()) / len(prices)
    customers = 6 + level // 4
    size = 1.2 if level < 4 else 1.5 if level < 12 else 1.8
    worth = round(customers * size * mean)
    row = dict(level=level, mode_type="", hard_level=hard_of(level), delay_start_game=1.0 if level > 1 else 0.6,
               num_cus=customers, target_coin_goal=worth)
    mode = 0 if level < 4 else [0, 1, 0, 2, 0, 3][level % 6]
    row["mode"] = mode
    seconds_each = 9 - min(3.5, level * 0.09)
    row["time_limit"] = int(customers * seconds_each + 45)
    if mode == 0:
        row["gold"] = int(worth * (0.62 if level < 4 else 0.74) / 5) * 5
    elif mode == 1:
        row["smile"] = max(3, int(customers * 1.2))
    elif mode == 2:
        row["min_dish"] = min(customers * 3, round(customers * size))
        row["dish"] = max(3, int(row["min_dish"] * 0.8))
    else:
        newest = max(prices, key=lambda dish: max(spec["items"][part][0] for part in spec["dishes"][dish]))
        row.update(food_1_type=[newest], food_1_num=max(2, customers // 2), min_food1=max(3, customers // 2 + 2))
    if level % 8 == 4:  # customers keep coming while the clock runs
        row["hide_cus"] = 1
        row["time_limit"] = 70 + level
        if mode == 0:
            row["gold"] = int(row["time_limit"] / 7 * mean * 0.8 / 5) * 5
    ban = {7: "no_trash", 11: "no_fired", 15: "no_cus_leave", 19: "no_fired", 23: "no_trash", 27: "no_cus_leave",
           31: "no_fired", 35: "no_trash", 39: "no_cus_leave"}.get(level)
    if ban:
        row[ban] = 1
    if level % 10 == 0:
        row["show_ui_hard"] = 1
        row["hard_level"] = min(8, row["hard_level"] + 1)
    return row


def hard_rows():
    rows = []
    for mode in range(4):
        for hard in range(1, 10):
            rows.append(dict(mode=mode, hard_level=hard, time_init_cus=round(7.5 - hard * 0.42, 2),
                             time_patience=round(46 - hard * 2.4, 1), speed_cus=round(4.2 + hard * 0.15, 2),
                             O1=40, O2=30 if hard > 1 else 15, O3=18 if hard > 3 else 0, percent_fill_serve_done=30, time_burn=round(16 - hard * 0.7, 1)))
    return rows


def make_endless(spec, stage):
    row = make_level(spec, 12 + stage * 3)
    for key in ("gold", "smile", "dish", "food_1_type", "food_1_num", "min_food1", "hide_cus", "show_ui_hard"):
        row.pop(key, None)
    row.update(level=stage, mode=0, gold=1, num_cus=8 + stage, hard_level=min(9, stage))
    return row


def write(path, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    items = data if isinstance(data, list) else None
    text = "[\n" + ",\n".join("  " + json.dumps(item) for item in items) + "\n]\n" if items else json.dumps(data, indent=1) + "\n"
    path.write_text(text)


for number, spec in RESTAURANTS.items():
    folder = OUT / f"Restaurant{number}"
    write(folder / "UpgradeConfig.json", upgrades(spec))
    write(folder / "DataFile.json", [make_level(spec, level) for level in range(1, 41)])
    write(folder / "DataEndless.json", [make_endless(spec, stage) for stage in range(1, 11)])
    write(folder / "HardLevelConfig.json", hard_rows())
