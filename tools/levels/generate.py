#!/usr/bin/env python3
"""Writes the upgrades, levels and difficulties of all restaurants into content/levels, from restaurants.py and from what
robots found out (settled.json). README.md tells how; what this writes is plain JSON and may be looked at, but not edited."""
import json
import pathlib
import re

from restaurants import RESTAURANTS

OUT = pathlib.Path(__file__).resolve().parents[2] / "content" / "levels"
SETTLED = pathlib.Path(__file__).with_name("settled.json")

LEVELS = 40
LAST_UPGRADE = 42  # about the level by which all are bought


# --- upgrades

def delivery_of(unlock, level, is_machine):
    """Seconds until a bought level is there: at first none for food and a moment for machines, later some minutes."""
    if level == 1 or (level == 2 and unlock < 4):
        return 20 if level == 2 and is_machine else 0
    return 15 * (unlock - 3) if level == 2 else min(900, 60 + 30 * unlock)


def picture_of(number, name):
    """What is used up is shown in its tray, where it has one."""
    tray = OUT.parent / "art" / f"upgrade{number}" / f"tray_{name}-1.svg"
    return f"tray_{name}" if tray.exists() else name


WARE = ("plate", "bowl", "board", "rack", "stand", "glass")


def is_machine(name, item):
    return any(item[2]) or name in WARE


def plan_of(kitchen):
    """Each upgrade that is for sale, in the order in which the game recommends them: its price in coins and gems, and from
    which level on an ordinary player has it. Each costs a little more than the one before, so prices never jump."""
    if "is_event" in kitchen:
        return {}
    first, step = kitchen["cost"]
    few, many = kitchen["gems"]
    # New things before better old ones, and at first what cooks: a new kitchen waits for its one oven.
    for_sale = {(name, level): (item[0] + 8 * (level - 2), not is_machine(name, item), level == 3 or not any(item[2]))
                for name, item in kitchen["items"].items() for level in (2, 3)}
    last = len(for_sale) - 1
    plan = {}
    for rank in range(last + 1):
        # Some bring savings and some don't, so the first level must be won in the kitchen as it opens.
        by = max(2, kitchen["sold_from"] + (rank >= 3)) if rank < 5 else round(LAST_UPGRADE * rank / last)
        left = [upgrade for upgrade in for_sale if upgrade not in plan]
        there = [upgrade for upgrade in left if kitchen["items"][upgrade[0]][0] <= by]
        name, level = min(there or left, key=for_sale.get)
        # The first lesson ends at the pan: its next step must not lead a new player to the store.
        is_free_of_gems = level < 3 or name == "pan"
        plan[name, level] = dict(coins=round((first + step * rank) / 5) * 5, gems=0 if is_free_of_gems else round(few + (many - few) * rank / last),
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
        for level in (1, 2, 3) if plan else (1,):
            sale = plan.get((name, level), dict(coins=0, gems=0, by=unlock))
            wait = delivery_of(unlock, level, tab == 1)
            rows.append(dict(
                id=i + 1, configName=name, img=f"{picture_of(number, name)}-{level}", level=level, unlockAt=unlock, recommend=sale["by"],
                productionTime=times[level - 1], foodPrice=prices[level - 1], quantity=counts[level - 1],
                costCoin=sale["coins"], costGem=sale["gems"], timeDelivery=wait, coinDelivery=0, gemDelivery=wait and 2 + wait // 150,
                tab=tab, row=row, col=col, iconWidth=160, iconHeight=160, iconPosY=22 if name == "plate" else 0, iconDetailWidth=220, iconDetailHeight=220))
    # Of those that are recommended from the same level on, the game takes the first.
    order = [name for name, _ in plan]
    rows.sort(key=lambda row: order.index(row["configName"]) if order else 0)
    progress = [dict(id=i + 1, score=s, reward=[dict(type=1, number=g)]) for i, (s, g) in enumerate([(6, 5), (14, 10), (24, 15), (32, 25)])]
    return dict(exchangeRate=10, auto_upgrade=0, data=rows, data_progress=progress)


def upgrade_at(kitchen, name, level, plan=None):
    """Which of the three levels of an upgrade a player has by then."""
    plan = plan or plan_of(kitchen)
    return max(bought for bought in (1, 2, 3) if bought == 1 or ((name, bought) in plan and plan[name, bought]["by"] <= level))


def prices_at(kitchen, level):
    """What each dish brings with the upgrades that a player has by then."""
    plan, items = plan_of(kitchen), kitchen["items"]
    return {dish: sum(items[part][1][upgrade_at(kitchen, part, level, plan) - 1] for part in parts)
            for dish, parts in kitchen["dishes"].items() if all(items[part][0] <= level for part in parts)}


# --- what a level is about

def road_of(kitchen):
    """For each level its goal, what is special about it, and whether it is a hard one."""
    road = []
    for word in kitchen["road"].split():
        goal = re.match("[a-z]+", word)[0]
        road.append((goal, set(re.findall("[+/-]([a-z]+)", word)), word.endswith("*")))
    assert len(road) == LEVELS or "is_event" in kitchen, len(road)
    return road


def is_new_at(kitchen, level):
    return any(item[0] == level for item in kitchen["items"].values())


def stage_of(road, level):
    """Each stage of an event ends with a hard level; the first one is 0."""
    return sum(is_hard for _, _, is_hard in road[:level - 1])


def share_of(kitchen, level):
    """How many of a hundred players win at the first try. It falls towards each hard level and is high after it, and where
    something new is learnt."""
    road = road_of(kitchen)
    if "is_event" in kitchen:  # a lost level leads back to the first one of its stage, and most shall win a whole stage
        stage = stage_of(road, level)
        return 93 - 3 * stage if road[level - 1][2] else 97 - stage // 2
    if level < 6:
        return 97
    since = next((i for i in range(level - 1) if road[level - 2 - i][2]), level - 1)  # levels since the last hard one
    if road[level - 1][2]:
        return 76 - level // 3
    share = max(max(94 - 2 * since, 80) - level // 10, kitchen.get("kind", 0))
    return max(share, 92) if is_new_at(kitchen, level) else share


def hard_of(kitchen, level):
    """How fast guests come. It rises, breathes every fifth level, and rises again."""
    hard = max(1, 1 + (level - 1) // 5 - (1 if level % 5 == 1 and level > 1 else 0))
    return min(8, hard + (kitchen["harder"] if level > 5 else 0))


def guests_wanted(number, level, goal, ways):
    """While fewer wait, the next one comes at once. All places are taken, but where one learns or must not lose anybody.
    Who comes to the fourth restaurant is quick enough for a full counter in its first smile levels too."""
    places = RESTAURANTS[number].get("places", 4)
    calm = "leave" in ways or "family" in ways or (goal == "smile" and (level > 5 or number < 4)) or (number == 1 and level < 4)
    return places - 1 if calm and places > 3 else places


def order_shares(hard, ways=()):
    """How many of a hundred dishes come in orders of two and of three."""
    if "crowd" in ways:
        return 15, 0
    return (35, 45) if "family" in ways else (15 + 3 * hard, max(0, 4 * (hard - 2)))


def nearest(value):
    return int(value + 0.5)


def plan_coins(target, shares, prices, new=()):
    """What the game will plan for a coin level: how many orders, and what all of them bring."""
    weights = {dish: price * (2 if dish in new else 1) for dish, price in prices.items()}
    total = sum(weights.values())
    mean = sum(weights[dish] * price for dish, price in prices.items()) / total
    units = {dish: nearest(weights[dish] / total * target / mean) for dish in prices}
    count = sum(units.values())
    threes, twos = nearest(shares[1] * count / 300), nearest(shares[0] * count / 200)
    return threes + twos + max(0, count - 3 * threes - 2 * twos), sum(units[dish] * prices[dish] for dish in prices)


def coins_for(orders, shares, prices, new=()):
    """The target with which exactly so many orders are planned, so that a level's worth is no matter of luck."""
    top = round(orders * 3 * max(prices.values()))
    return min(range(10, top), key=lambda target: (abs(plan_coins(target, shares, prices, new)[0] - orders), target))


def served_in_time(kitchen, level, dish, guests):
    """So many of one dish a kitchen makes while so many guests come, if it makes hardly anything else there."""
    machine = kitchen["made_in"].get(dish)
    if not machine:
        return guests * 3
    _, _, times, counts = kitchen["items"][machine]
    has = upgrade_at(kitchen, machine, level) - 1
    return guests * SECONDS_A_GUEST / (times[has] / counts[has] + 1)


SECONDS_A_GUEST = 3.4
BANS = dict(burn="no_fired", trash="no_trash", leave="no_cus_leave")
LOWEST_TIP = {1: 1, 2: 1, 3: 2, 4: 1, 5: 2, 6: 2, 101: 1}  # as in table_gameplay_data
LEVEL_HARD = 100  # level 1 has difficulty 101


class Level:
    """One level: what is ordered in it, and from that what may be asked for."""

    def __init__(self, number, level):
        self.kitchen = kitchen = RESTAURANTS[number]
        self.number, self.level = number, level
        self.goal, self.ways, self.is_hard = road_of(kitchen)[level - 1]
        self.by_clock = "clock" in self.ways
        self.pace = round(7.2 - hard_of(kitchen, level) * 0.5, 2)
        self.prices = prices_at(kitchen, level)
        self.mode = dict(coin=0, smile=1, dish=2, food=3, two=3)[self.goal]
        self.guests = (11 if level < 4 or "is_event" in kitchen else 15 + level // 8) + 3 * ("crowd" in self.ways)
        if "family" in self.ways:
            self.guests -= self.guests // 4
        self.seconds = 60 + level * 3 // 4  # of a level by the clock
        if self.by_clock:
            self.guests = round(self.seconds / self.pace * 1.2)
        self.shares = order_shares(hard_of(kitchen, level), self.ways)
        hungry = kitchen.get("hungry", (0, 0))
        if "crowd" in self.ways:
            self.shares = max(self.shares[0], min(60, sum(hungry))), self.shares[1]
        elif level > 6 and sum(self.shares) + self.shares[1] < sum(hungry) + hungry[1]:
            self.shares = hungry
        if level < 8 and "crowd" not in self.ways:  # few dishes are known, and one guest alone leaves hands idle
            self.shares = max(self.shares[0], 40), max(self.shares[1], 25)
        self.plan()

    def plan(self):
        kitchen, level, prices, guests = self.kitchen, self.level, self.prices, self.guests
        new = [dish for dish, parts in kitchen["dishes"].items() if dish in prices and any(kitchen["items"][part][0] == level for part in parts)][:1]
        self.new = new if level > 1 and self.mode < 2 else []
        self.each = 1 / (1 - self.shares[0] / 200 - self.shares[1] / 150)  # dishes in an order
        self.foods = []
        self.target = coins_for(guests, self.shares, prices, self.new)
        if self.mode == 0:
            worth = plan_coins(self.target, self.shares, prices, self.new)[1] + LOWEST_TIP[self.number] * guests
            self.ordered = [worth]
        elif self.mode == 1:
            self.ordered = [guests * 2]
        elif self.mode == 2:
            self.ordered = [min(guests * 3, round(guests * self.each))]
        else:
            self.plan_foods()

    def plan_foods(self):
        """Half of all that is ordered is what the level asks for, as far as its station can keep up."""
        by_age = sorted(self.prices, key=lambda dish: max(self.kitchen["items"][part][0] for part in self.kitchen["dishes"][dish]))
        self.foods = [by_age[-1]] + ([by_age[0]] if self.goal == "two" else [])
        half = self.guests * self.each / 2 / len(self.foods)
        self.ordered = [max(3, round(min(half, served_in_time(self.kitchen, self.level, dish, self.guests)))) for dish in self.foods]
        others = {dish: price for dish, price in self.prices.items() if dish not in self.foods}
        rest = self.guests * self.each - sum(self.ordered)
        self.target = round(rest * sum(price * price for price in others.values()) / sum(others.values())) if others else 0

    def most(self):
        """What may be asked for at most: whoever lost no guest has won, however small the tips were."""
        if self.by_clock:
            return [1e9] * len(self.ordered)
        spare = 1 if self.mode else self.ordered[0] / self.guests / 2
        return [max(1, amount - spare) for amount in self.ordered]

    def least(self):
        return [max(1, amount * (0.3 if self.by_clock else 0.6 if self.mode == 1 else 0.7)) for amount in self.ordered]

    def rows(self, settled):
        """The level, and the difficulty that is its own."""
        row = dict(level=self.level, mode_type="time" if self.by_clock else ("coin", "smile", "dish", "food")[self.mode], hard_level=LEVEL_HARD + self.level,
                   delay_start_game=0.4, num_cus=self.guests, mode=self.mode, min_cus=guests_wanted(self.number, self.level, self.goal, self.ways),
                   time_limit=self.seconds if self.by_clock else settled.get("seconds", 300), target_coin_goal=self.target)
        if self.by_clock:
            row["hide_cus"] = 1
        if self.new:
            row["food_weight"] = [dict(food=self.new[0], weight=1)]  # what is new is ordered often
        for way in sorted(self.ways & set(BANS)):
            row[BANS[way]] = 1
        if self.is_hard:
            row["show_ui_hard"] = 1
        asked = settled.get("goal") or [max(1, int(amount * 0.85)) for amount in self.ordered]
        if self.mode == 2:
            row["min_dish"] = self.ordered[0]
        if self.mode < 3:
            row[("gold", "smile", "dish")[self.mode]] = asked[0]
        for i, (dish, many) in enumerate(zip(self.foods, self.ordered)):
            row.update({f"food_{i + 1}_type": [dish], f"min_food{i + 1}": many, f"food_{i + 1}_num": asked[i]})
        hard = dict(mode=self.mode, hard_level=LEVEL_HARD + self.level, time_init_cus=self.pace, time_patience=settled.get("waits", 22),
                    speed_cus=round(5.2 + self.level * 0.03, 2), O1=round(100 - sum(self.shares), 1), O2=self.shares[0], O3=self.shares[1], percent_fill_serve_done=30,
                    time_burn=60 if "trash" in self.ways else round((16 - hard_of(self.kitchen, self.level) * 0.7) * self.kitchen.get("burns", 1), 1))
        return row, hard


# --- endless games

ENDLESS_HARD = 10  # stage 1 of an endless game has difficulty 11, which is an easy one
STAGES = 10
NO_END = 100000


def hard_of_stage(kitchen, stage):
    return round(1.5 + (stage - 1) * (kitchen["last_stage"] - 1.5) / (STAGES - 1), 2)


def endless_hard(kitchen, mode, stage):
    """A difficulty, which may lie between two whole ones. Where nothing may burn, a grill that cooks much at once gets time."""
    hard = hard_of_stage(kitchen, stage)
    twos, threes = order_shares(hard)
    return dict(mode=mode, hard_level=ENDLESS_HARD + stage, time_init_cus=round(7.2 - hard * 0.5, 2), time_patience=round(37 - hard * 1.9, 1),
                speed_cus=round(5 + hard * 0.15, 2), O1=round(100 - twos - threes, 1), O2=round(twos, 1), O3=round(threes, 1),
                percent_fill_serve_done=30, time_burn=40 if "burns" in kitchen else round(16 - hard * 0.7, 1))


def make_endless(kitchen, stage):
    """Every dish is on the menu from the first stage on; more customers come in each, ever faster. The last stage goes on
    until it is lost. What counts is up to the event."""
    prices = {dish: sum(kitchen["items"][part][1][1] for part in parts) for dish, parts in kitchen["dishes"].items()}
    customers, hard = 8 + stage, hard_of_stage(kitchen, stage)
    return dict(level=stage, mode_type="", hard_level=ENDLESS_HARD + stage, delay_start_game=1.0, num_cus=customers if stage < STAGES else NO_END,
                target_coin_goal=coins_for(customers, order_shares(hard), prices), mode=0, time_limit=0)


# --- files

def write(path, data):
    path.parent.mkdir(parents=True, exist_ok=True)
    items = data if isinstance(data, list) else None
    text = "[\n" + ",\n".join("  " + json.dumps(item) for item in items) + "\n]\n" if items else json.dumps(data, indent=1) + "\n"
    path.write_text(text)


def read_settled():
    return json.loads(SETTLED.read_text()) if SETTLED.exists() else {}


def main():
    settled = read_settled()
    for number, kitchen in RESTAURANTS.items():
        found = settled.get(str(number), {})
        folder = OUT / f"Restaurant{number}"
        made = [Level(number, level).rows(found.get(str(level), {})) for level in range(1, len(road_of(kitchen)) + 1)]
        write(folder / "UpgradeConfig.json", upgrades(number, kitchen))
        if "is_event" in kitchen:
            rows = ",\n".join(f'  "{level["level"]}": {json.dumps(level)}' for level, _ in made)
            (folder / "DataFile.json").write_text("{\n" + rows + "\n}\n")
            write(folder / "HardLevelConfig.json", [hard for _, hard in made])
            continue
        write(folder / "DataFile.json", [level for level, _ in made])
        write(folder / "DataEndless.json", [make_endless(kitchen, stage) for stage in range(1, STAGES + 1)])
        write(folder / "HardLevelConfig.json", [hard for _, hard in made] + [endless_hard(kitchen, mode, stage) for mode in range(3) for stage in range(1, STAGES + 1)])


if __name__ == "__main__":
    main()
