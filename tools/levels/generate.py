#!/usr/bin/env python3
"""Writes the upgrades, levels and difficulties of the built-in restaurants into content/levels.

A designer changes the tables below and runs this again; what it writes is plain JSON and may be looked at, but not
edited. Prices and times grow by the formulas here. What a level then asks for is what a given share of the players
reaches in it, which robots find out: tools/levels/balance writes that into reached.json and runs this again."""
import json
import pathlib

OUT = pathlib.Path(__file__).resolve().parents[2] / "content" / "levels"
REACHED = pathlib.Path(__file__).with_name("reached.json")

# cost: of the first upgrade, and how much more each next one costs; gems: beside it for the first and the last that
# need some; sold_from: the level before which the shop opens; last_stage: how hard an endless game becomes
# name: (unlocked at level, price of the dish's part, seconds to make, how many at once), each for upgrade levels 1 to 3
RESTAURANTS = {
    1: dict(
        items={
            "patty": (1, (6, 8, 10), (0, 0, 0), (1, 1, 1)),
            "bun": (1, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "pan": (1, (0, 0, 0), (3.5, 3, 2.5), (1, 2, 2)),
            "plate": (1, (0, 2, 4), (0, 0, 0), (2, 2, 2)),
            "cola": (3, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "soda_machine": (3, (0, 0, 0), (4, 3, 2.5), (1, 2, 3)),
            "cheese": (6, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "fries": (9, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "fryer": (9, (0, 0, 0), (4.5, 4, 3), (1, 1, 1)),
            "lettuce": (13, (4, 6, 8), (0, 0, 0), (1, 1, 1)),
            "toast": (17, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "egg": (17, (9, 11, 14), (0, 0, 0), (1, 1, 1)),
            "skillet": (17, (0, 0, 0), (4, 3.5, 3), (1, 1, 1)),
            "bacon": (22, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "donut": (28, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "donut_stand": (28, (0, 0, 0), (5, 4, 3), (1, 2, 3)),
        },
        dishes={
            "burger": ("plate", "bun", "patty"),
            "burger_cheese": ("plate", "bun", "patty", "cheese"),
            "burger_lettuce": ("plate", "bun", "patty", "lettuce"),
            "burger_full": ("plate", "bun", "patty", "cheese", "lettuce"),
            "cola": ("cola",),
            "fries": ("fries",),
            "breakfast": ("toast", "egg"),
            "breakfast_bacon": ("toast", "egg", "bacon"),
            "donut": ("donut",),
        },
        cost=(100, 28.5),
        gems=(5, 15),
        sold_from=5,
        harder=2,
        last_stage=6.9,
    ),
    2: dict(
        items={
            "noodle": (1, (9, 12, 16), (0, 0, 0), (1, 1, 1)),
            "bowl": (1, (8, 10, 13), (0, 0, 0), (2, 2, 2)),
            "pot": (1, (0, 0, 0), (4, 3.5, 3), (1, 2, 2)),
            "egg_half": (2, (7, 9, 12), (0, 0, 0), (1, 1, 1)),
            "tea": (4, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "teapot": (4, (0, 0, 0), (4, 3, 2.5), (2, 3, 3)),
            "rice": (7, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "salmon": (7, (10, 13, 17), (0, 0, 0), (1, 1, 1)),
            "board": (7, (0, 3, 6), (0, 0, 0), (2, 2, 2)),
            "shrimp": (11, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "gyoza": (15, (15, 19, 24), (0, 0, 0), (1, 1, 1)),
            "steamer": (15, (0, 0, 0), (6, 5, 4), (1, 2, 3)),
            "scallion": (20, (6, 8, 11), (0, 0, 0), (1, 1, 1)),
            "roe": (24, (12, 15, 20), (0, 0, 0), (1, 1, 1)),
            "mochi": (29, (13, 17, 22), (0, 0, 0), (1, 1, 1)),
            "mochi_box": (29, (0, 0, 0), (5, 4, 3), (1, 2, 3)),
        },
        dishes={
            "ramen": ("bowl", "noodle"),
            "ramen_egg": ("bowl", "noodle", "egg_half"),
            "ramen_shrimp": ("bowl", "noodle", "shrimp"),
            "ramen_full": ("bowl", "noodle", "egg_half", "shrimp", "scallion"),
            "tea": ("tea",),
            "sushi_salmon": ("board", "rice", "salmon"),
            "sushi_roe": ("board", "rice", "roe"),
            "gyoza": ("gyoza",),
            "mochi": ("mochi",),
        },
        cost=(470, 42),
        gems=(10, 30),
        sold_from=1,
        harder=3,
        last_stage=6.9,
    ),
    3: dict(
        items={
            "dough": (1, (12, 15, 20), (0, 0, 0), (1, 1, 1)),
            "sauce": (1, (7, 9, 12), (0, 0, 0), (1, 1, 1)),
            "cheese": (1, (9, 12, 16), (0, 0, 0), (1, 1, 1)),
            "board": (1, (0, 4, 8), (0, 0, 0), (2, 2, 2)),
            "oven": (1, (0, 0, 0), (5, 4.5, 4), (1, 2, 3)),
            "salami": (2, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "coffee": (4, (14, 18, 23), (0, 0, 0), (1, 1, 1)),
            "coffee_machine": (4, (0, 0, 0), (4, 3.5, 3), (1, 2, 3)),
            "bread": (7, (18, 23, 30), (0, 0, 0), (1, 1, 1)),
            "grill": (7, (0, 0, 0), (4, 3.5, 3), (1, 1, 1)),
            "mushroom": (11, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "gelato": (16, (19, 25, 32), (0, 0, 0), (1, 1, 1)),
            "cone": (16, (3, 5, 8), (0, 0, 0), (2, 3, 3)),
            "milk": (21, (10, 13, 17), (0, 0, 0), (1, 1, 1)),
            "lasagne": (25, (36, 46, 60), (0, 0, 0), (1, 1, 1)),
            "tomato": (30, (13, 17, 22), (0, 0, 0), (1, 1, 1)),
        },
        dishes={
            "margherita": ("board", "dough", "sauce", "cheese"),
            "pizza_salami": ("board", "dough", "sauce", "cheese", "salami"),
            "pizza_mushroom": ("board", "dough", "sauce", "cheese", "mushroom"),
            "pizza_full": ("board", "dough", "sauce", "cheese", "salami", "mushroom"),
            "coffee": ("coffee",),
            "cappuccino": ("coffee", "milk"),
            "garlic_bread": ("bread",),
            "bruschetta": ("bread", "tomato"),
            "gelato_berry": ("gelato", "cone"),
            "gelato_mint": ("gelato", "cone"),
            "lasagne": ("lasagne",),
        },
        cost=(880, 56),
        gems=(15, 40),
        sold_from=1,
        harder=1,  # who comes here has run two restaurants
        last_stage=5.9,  # every second dish wants an oven
    ),
}

LAST_UPGRADE = 42  # about the level by which all are bought


def delivery_of(unlock, level, is_machine):
    """Seconds until a bought level is there: at first none for food and a moment for machines, later some minutes."""
    if level == 1 or (level == 2 and unlock < 4):
        return 20 if level == 2 and is_machine else 0
    return 15 * (unlock - 3) if level == 2 else min(900, 60 + 30 * unlock)


def picture_of(number, name):
    """What is used up is shown in its tray, where it has one."""
    tray = OUT.parent / "art" / f"upgrade{number}" / f"tray_{name}-1.svg"
    return f"tray_{name}" if tray.exists() else name


def is_machine(name, item):
    return any(item[2]) or name in ("plate", "bowl", "board")


def plan_of(kitchen):
    """Each upgrade that is for sale, in the order in which the game recommends them: its price in coins and gems, and from
    which level on an ordinary player has it. Each costs a little more than the one before, so prices never jump."""
    first, step = kitchen["cost"]
    few, many = kitchen["gems"]
    for_sale = {(name, level): (item[0] + 8 * (level - 2), not is_machine(name, item))  # new things before better old ones
                for name, item in kitchen["items"].items() for level in (2, 3)}
    last = len(for_sale) - 1
    plan = {}
    for rank in range(last + 1):
        # The savings are spent on arrival; what was bought last is still on its way in the first level.
        by = kitchen["sold_from"] + (rank >= 3) if rank < 5 else round(LAST_UPGRADE * rank / last)
        left = [upgrade for upgrade in for_sale if upgrade not in plan]
        there = [upgrade for upgrade in left if kitchen["items"][upgrade[0]][0] <= by]
        name, level = min(there or left, key=for_sale.get)
        plan[name, level] = dict(coins=round((first + step * rank) / 5) * 5, gems=0 if level < 3 else round(few + (many - few) * rank / last),
                                 by=max(by, kitchen["items"][name][0]))
    return plan


def upgrades(number, kitchen):
    rows = []
    plan = plan_of(kitchen)
    cells = [0, 0]  # so many are on each tab: 0 ingredients, 1 machines
    for i, (name, (unlock, prices, times, counts)) in enumerate(kitchen["items"].items()):
        tab = int(is_machine(name, kitchen["items"][name]))
        row, col = divmod(cells[tab], 4)
        cells[tab] += 1
        for level in (1, 2, 3):
            sale = plan.get((name, level), dict(coins=0, gems=0, by=unlock))
            wait = delivery_of(unlock, level, tab == 1)
            rows.append(dict(
                id=i + 1, configName=name, img=f"{picture_of(number, name)}-{level}", level=level, unlockAt=unlock, recommend=sale["by"],
                productionTime=times[level - 1], foodPrice=prices[level - 1], quantity=counts[level - 1],
                costCoin=sale["coins"], costGem=sale["gems"], timeDelivery=wait, coinDelivery=0, gemDelivery=wait and 2 + wait // 150,
                tab=tab, row=row, col=col, iconWidth=160, iconHeight=160, iconPosY=22 if name == "plate" else 0, iconDetailWidth=220, iconDetailHeight=220))
    progress = [dict(id=i + 1, score=s, reward=[dict(type=1, number=g)]) for i, (s, g) in enumerate([(6, 5), (14, 10), (24, 15), (32, 25)])]
    return dict(exchangeRate=10, auto_upgrade=0, data=rows, data_progress=progress)


def prices_at(kitchen, level):
    """What each dish brings with the upgrades that a player has by then."""
    plan = plan_of(kitchen)
    has = lambda part: max(bought for bought in (1, 2, 3) if bought == 1 or plan[part, bought]["by"] <= level)
    found = {}
    for dish, parts in kitchen["dishes"].items():
        if all(kitchen["items"][part][0] <= level for part in parts):
            found[dish] = sum(kitchen["items"][part][1][has(part) - 1] for part in parts)
    return found


def hard_of(level):
    """Difficulty rises, breathes every fifth level, and rises again."""
    return max(1, min(8, 1 + (level - 1) // 5 - (1 if level % 5 == 1 and level > 1 else 0)))


def share_of(level):
    """How many of a hundred players win at the first try: at first all, later ever fewer; fewest in each tenth level, more in
    the one after."""
    if level < 10:
        return 90 if level == 4 else 99 if level < 8 else 96  # by the clock, scores differ most
    share = 88 - level // 8
    if level % 10 == 0:
        share -= 16
    elif level % 5 == 0:
        share -= 6
    elif level % 5 == 1:
        share += 6
    return share + (5 if level in BANS else 0)  # what is forbidden costs some of them the level already


def reached_by(share, tenths):
    """The score that so many of a hundred players reach, from those of each tenth of them, the worst first."""
    place = (100 - share) / 10 - 0.5
    if place <= 0:  # beyond the worst
        return tenths[0] * (1 + place * 0.3)
    low = int(place)
    return tenths[low] + (tenths[min(low + 1, 9)] - tenths[low]) * (place - low)


def guests_wanted(level):
    """While fewer wait, the next one comes at once, so that quick hands find work. The first levels teach, calmly."""
    return 3 if level > 3 else 2


SECONDS_BETWEEN = [round(7.2 - hard * 0.5, 2) for hard in range(10)]  # customers, by difficulty
BANS = {7: "no_trash", 11: "no_fired", 15: "no_cus_leave", 19: "no_fired", 23: "no_trash", 27: "no_cus_leave",
        31: "no_fired", 35: "no_trash", 39: "no_cus_leave"}


def order_shares(hard):
    """How many of a hundred dishes come in orders of two and of three."""
    return 15 + 3 * hard, max(0, 4 * (hard - 2))


def coins_for(orders, hard, prices):
    """What so many orders are worth. Were more planned than customers come, a level's worth would be a matter of luck."""
    twos, threes = order_shares(hard)
    dishes = orders / (1 - (twos + threes) / 100 + twos / 200 + threes / 300)
    return round(dishes * sum(price * price for price in prices.values()) / sum(prices.values()))


def make_level(kitchen, level, reached=None):
    prices = prices_at(kitchen, level)
    customers = 8 if level < 4 else 13 + level // 5
    if level % 12 == 11:
        customers -= customers // 5  # who want two dishes for the goals want a lot
    size = 1.2 if level < 4 else 1.5 if level < 12 else 1.8
    hard = min(8, hard_of(level) + (kitchen["harder"] if level > 5 else 0))  # the first ones only show the kitchen
    if level % 10 == 0:
        hard = min(8, hard + 1)
    if BANS.get(level) == "no_cus_leave":
        hard = max(1, min(2, hard - 3))  # one impatient customer ends it
    mode = 0 if level < 4 else [0, 1, 0, 2, 0, 3][level % 6]
    if level % 8 == 4:
        hard = max(1, hard - 1)  # customers keep coming while the clock runs, and quick hands are paid twice
    if mode == 1:
        hard = min(hard, 5)  # smiles fade sooner than customers leave
    if mode == 3:
        hard = max(1, hard - (2 if level % 12 == 11 else 1))  # many of one dish, or of two, already keep their stations busy
    by_clock = level % 8 == 4
    row = dict(level=level, mode_type="time" if by_clock else ("coin", "smile", "dish", "food")[mode], hard_level=hard, delay_start_game=0.6, num_cus=customers,
               target_coin_goal=coins_for(customers, hard, prices), mode=mode,
               min_cus=guests_wanted(level), time_limit=300)
    if by_clock:
        row["hide_cus"] = 1
        row["time_limit"] = 60 + level * 3 // 4
        row["target_coin_goal"] = coins_for(row["time_limit"] / SECONDS_BETWEEN[hard], hard, prices)
    if level in BANS:
        row[BANS[level]] = 1
        if BANS[level] == "no_trash":
            row["hard_level"] += SLOW_TO_BURN
    if level % 10 == 0:
        row["show_ui_hard"] = 1

    share = share_of(level)
    if level % 12 == 11 and mode == 3:
        share = (100 + share) / 2  # two goals, and half of the losers for each
    # Where nearly everybody serves all, one slip is still forgiven.
    scores = reached or ([row["target_coin_goal"] if mode == 0 else customers] * 10, [customers // 2] * 10, [180] * 10)
    first, second = [min(reached_by(share, tenths), tenths[-1] * 0.95) for tenths in scores[:2]]
    if not by_clock:  # who is much slower than others must hurry
        row["time_limit"] = round(scores[2][-2] * (1.6 if level < 10 else 1.3) / 5) * 5
    ask = lambda score: max(1, round(score))
    if mode == 0:
        row["gold"] = int(first) // 5 * 5
    elif mode == 1:
        row["smile"] = ask(first)
    elif mode == 2:
        row["min_dish"] = min(customers * 3, round(customers * size))
        row["dish"] = ask(first)
    else:
        by_age = sorted(prices, key=lambda dish: max(kitchen["items"][part][0] for part in kitchen["dishes"][dish]))
        row.update(food_1_type=[by_age[-1]], food_1_num=ask(first), min_food1=customers * 2 // 5 + 2)
        if level % 12 == 11:  # two dishes at once
            row.update(food_2_type=[by_age[0]], food_2_num=ask(second), min_food2=customers // 3 + 2)
    return row


def hard_row(mode, key, hard, time_burn=None):
    """A difficulty, which may lie between two whole ones."""
    twos, threes = order_shares(hard)
    return dict(mode=mode, hard_level=key, time_init_cus=round(7.2 - hard * 0.5, 2), time_patience=round(37 - hard * 1.9, 1),
                speed_cus=round(5 + hard * 0.15, 2), O1=round(100 - twos - threes, 1), O2=round(twos, 1), O3=round(threes, 1),
                percent_fill_serve_done=30, time_burn=time_burn or round(16 - hard * 0.7, 1))


SLOW_TO_BURN = 30  # where nothing may be thrown away, what is burnt would block its station for good
ENDLESS_HARD = 10  # stage 1 of an endless game has difficulty 11, which is an easy one
STAGES = 10


def hard_of_stage(kitchen, stage):
    return round(1.5 + (stage - 1) * (kitchen["last_stage"] - 1.5) / (STAGES - 1), 2)


def hard_rows(kitchen):
    return [hard_row(mode, hard, hard) for mode in range(4) for hard in range(1, 10)] + \
           [hard_row(mode, SLOW_TO_BURN + hard, hard, 60) for mode in range(4) for hard in range(1, 10)] + \
           [hard_row(mode, ENDLESS_HARD + stage, hard_of_stage(kitchen, stage)) for mode in range(3) for stage in range(1, STAGES + 1)]


def make_endless(kitchen, stage):
    """Every dish is on the menu from the first stage on; more customers come in each, ever faster."""
    prices = {dish: sum(kitchen["items"][part][1][1] for part in parts) for dish, parts in kitchen["dishes"].items()}
    customers, hard = 8 + stage, hard_of_stage(kitchen, stage)
    return dict(level=stage, mode_type="", hard_level=ENDLESS_HARD + stage, delay_start_game=1.0, num_cus=customers,
                target_coin_goal=coins_for(customers, hard, prices), mode=0, time_limit=0, gold=1)


def write(path, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    items = data if isinstance(data, list) else None
    text = "[\n" + ",\n".join("  " + json.dumps(item) for item in items) + "\n]\n" if items else json.dumps(data, indent=1) + "\n"
    path.write_text(text)


reached = json.loads(REACHED.read_text()) if REACHED.exists() else {}
for number, kitchen in RESTAURANTS.items():
    scores = reached.get(str(number), {})
    folder = OUT / f"Restaurant{number}"
    write(folder / "UpgradeConfig.json", upgrades(number, kitchen))
    write(folder / "DataFile.json", [make_level(kitchen, level, scores.get(str(level))) for level in range(1, 41)])
    write(folder / "DataEndless.json", [make_endless(kitchen, stage) for stage in range(1, STAGES + 1)])
    write(folder / "HardLevelConfig.json", hard_rows(kitchen))
