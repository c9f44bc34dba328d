"""The restaurants as a designer sees them: what is for sale in each kitchen, its menu, and the road of its levels.
generate.py makes the levels of it; README.md tells how a level is won.

items: name: (unlocked at level, price of the dish's part, seconds to make, how many at once), each for upgrade levels 1 to 3
dishes: what each consists of; made_in: the machine that its pace depends on
cost: of the first upgrade, and how much more each next one costs; gems: beside it for the first and the last that need some
sold_from: the level before which the shop opens; last_stage: how hard an endless game becomes; places: at the counter
hungry: so many of a hundred dishes at least come in orders of two and of three
burns: how long what is done may stand, as a share of the usual
kind: so many of a hundred at least win a level that isn't marked as a hard one

road: ten levels a line. Goal: coin smile dish food (the newest) two (dishes); +clock; what is forbidden: -burn -trash -leave;
how guests come: /crowd (more, with small orders) /family (fewer, with large ones); * a hard level"""

RESTAURANTS = {
    1: dict(
        items={
            "patty": (1, (6, 8, 10), (0, 0, 0), (1, 1, 1)),
            "bun": (1, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "pan": (1, (0, 0, 0), (3.2, 2.7, 2.2), (2, 2, 2)),
            "plate": (1, (0, 2, 4), (0, 0, 0), (2, 2, 2)),
            "cola": (3, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "soda_machine": (3, (0, 0, 0), (3, 2.7, 2.5), (1, 2, 3)),
            "cheese": (6, (4, 5, 7), (0, 0, 0), (1, 1, 1)),
            "fries": (9, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "fryer": (9, (0, 0, 0), (3.3, 3, 2.8), (1, 1, 1)),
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
        made_in={"fries": "fryer", "breakfast": "skillet", "breakfast_bacon": "skillet", "donut": "donut_stand", "cola": "soda_machine"},
        road="""
            coin coin coin coin+clock food  coin/crowd smile coin dish coin*
            food coin+clock coin smile/family two-trash  coin/crowd food dish-leave coin/family coin+clock*
            smile coin food/crowd coin-burn two  dish+clock smile-leave coin food coin/family*
            coin/crowd two-burn coin+clock dish/family smile-burn  coin food+clock coin/crowd dish-leave coin/family*""",
        cost=(100, 36),
        gems=(5, 15),
        sold_from=5,
        harder=4,
        last_stage=12,
        kind=90,
    ),
    2: dict(
        items={
            "noodle": (1, (9, 12, 16), (0, 0, 0), (1, 1, 1)),
            "bowl": (1, (8, 10, 13), (0, 0, 0), (2, 2, 2)),
            "pot": (1, (0, 0, 0), (2.3, 2, 1.9), (2, 2, 2)),
            "egg_half": (2, (7, 9, 12), (0, 0, 0), (1, 1, 1)),
            "tea": (4, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "teapot": (4, (0, 0, 0), (2.6, 2.4, 2.2), (2, 3, 3)),
            "rice": (7, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "salmon": (7, (10, 13, 17), (0, 0, 0), (1, 1, 1)),
            "board": (7, (0, 3, 6), (0, 0, 0), (2, 2, 2)),
            "shrimp": (11, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "gyoza": (15, (15, 19, 24), (0, 0, 0), (1, 1, 1)),
            "steamer": (15, (0, 0, 0), (5, 4.5, 4), (1, 2, 3)),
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
        made_in={"gyoza": "steamer", "mochi": "mochi_box", "tea": "teapot"},
        road="""
            coin food coin/crowd food smile  coin+clock food dish/family coin* smile
            coin/crowd food-trash coin dish+clock food  coin/family smile-leave coin+clock* food coin/crowd
            two dish-burn coin/family food smile/crowd  coin-burn coin/family* food+clock coin two-leave
            smile/family coin+clock dish/crowd food-burn coin*  food coin/family smile-burn dish+clock coin/crowd*""",
        cost=(450, 53),
        gems=(10, 30),
        sold_from=1,
        hungry=(40, 35),
        harder=6,
        last_stage=12,
    ),
    3: dict(
        items={
            "dough": (1, (12, 15, 20), (0, 0, 0), (1, 1, 1)),
            "sauce": (1, (7, 9, 12), (0, 0, 0), (1, 1, 1)),
            "cheese": (1, (9, 12, 16), (0, 0, 0), (1, 1, 1)),
            "board": (1, (0, 4, 8), (0, 0, 0), (2, 2, 2)),
            "oven": (1, (0, 0, 0), (4.6, 4.5, 4), (1, 2, 3)),
            "salami": (2, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "coffee": (4, (14, 18, 23), (0, 0, 0), (1, 1, 1)),
            "coffee_machine": (4, (0, 0, 0), (3.5, 3, 2.6), (1, 2, 3)),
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
        made_in={"coffee": "coffee_machine", "cappuccino": "coffee_machine", "garlic_bread": "grill", "bruschetta": "grill", "lasagne": "oven"},
        road="""
            coin food smile food dish+clock  coin/family food smile-trash coin coin+clock*
            food dish/family coin/crowd two coin-leave  food smile/family dish+clock coin/crowd coin/family*
            food coin+clock smile/crowd two-burn coin  dish+clock smile-leave coin/family* food coin
            food/family smile-burn coin+clock coin/crowd* dish/family  two-leave food+clock smile two/crowd coin/family*""",
        cost=(820, 56),
        gems=(15, 40),
        sold_from=1,
        harder=3,  # who comes here has run two restaurants
        last_stage=12,
    ),
    # One press fills the whole grill, and what lies on it burns fast.
    4: dict(
        items={
            "steak": (1, (10, 13, 17), (0, 0, 0), (1, 1, 1)),
            "shell": (1, (5, 7, 9), (0, 0, 0), (1, 1, 1)),
            "grill": (1, (0, 0, 0), (3.2, 2.8, 2.4), (3, 4, 4)),
            "rack": (1, (0, 2, 4), (0, 0, 0), (2, 2, 2)),
            "salsa": (2, (6, 8, 10), (0, 0, 0), (1, 1, 1)),
            "agua": (4, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "agua_jar": (4, (0, 0, 0), (3, 2.7, 2.4), (1, 2, 3)),
            "corn": (7, (12, 15, 20), (0, 0, 0), (1, 1, 1)),
            "comal": (7, (0, 0, 0), (3.2, 2.9, 2.6), (1, 1, 1)),
            "guac": (11, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "chili": (15, (6, 8, 10), (0, 0, 0), (1, 1, 1)),
            "nachos": (19, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "queso": (23, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "pineapple": (27, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "churro": (31, (14, 18, 23), (0, 0, 0), (1, 1, 1)),
            "churro_fryer": (31, (0, 0, 0), (4.5, 4, 3.5), (1, 2, 3)),
        },
        dishes={
            "taco": ("rack", "shell", "steak"),
            "taco_salsa": ("rack", "shell", "steak", "salsa"),
            "taco_guac": ("rack", "shell", "steak", "guac"),
            "taco_full": ("rack", "shell", "steak", "salsa", "guac"),
            "taco_pastor": ("rack", "shell", "steak", "pineapple"),
            "agua": ("agua",),
            "corn": ("corn",),
            "corn_chili": ("corn", "chili"),
            "nachos": ("nachos",),
            "nachos_queso": ("nachos", "queso"),
            "churro": ("churro",),
        },
        made_in={"agua": "agua_jar", "corn": "comal", "corn_chili": "comal", "churro": "churro_fryer"},
        road="""
            coin food coin/crowd dish smile  coin food+clock coin/family dish coin*
            food coin+clock smile/crowd coin food-leave  coin/crowd dish/family coin food+clock coin*
            two coin/family food smile+clock coin/crowd  dish food coin-leave coin+clock* smile
            food/crowd coin/family two dish+clock coin*  smile-leave food coin+clock two/crowd coin/family*""",
        cost=(230, 53),
        gems=(15, 40),
        sold_from=1,
        hungry=(35, 30),
        harder=5,
        last_stage=12.5,
        burns=0.55,
    ),
    # Cakes grow layer by layer, and what the ovens bake comes by itself. Three tables, large orders.
    5: dict(
        items={
            "sponge": (1, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "cream": (1, (7, 9, 12), (0, 0, 0), (1, 1, 1)),
            "stand": (1, (0, 3, 6), (0, 0, 0), (2, 3, 3)),
            "strawberry": (2, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "croissant": (4, (15, 19, 25), (0, 0, 0), (1, 1, 1)),
            "bakery": (4, (0, 0, 0), (3.4, 3, 2.6), (2, 3, 3)),
            "cocoa": (7, (14, 18, 23), (0, 0, 0), (1, 1, 1)),
            "cocoa_machine": (7, (0, 0, 0), (3.4, 3, 2.6), (1, 2, 3)),
            "choco": (11, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "macaron": (15, (17, 22, 28), (0, 0, 0), (1, 1, 1)),
            "tower": (15, (0, 0, 0), (4, 3.4, 2.8), (1, 2, 3)),
            "eclair": (19, (18, 23, 30), (0, 0, 0), (1, 1, 1)),
            "oven": (19, (0, 0, 0), (3.8, 3.4, 3), (1, 1, 1)),
            "mallow": (23, (8, 10, 13), (0, 0, 0), (1, 1, 1)),
            "pistachio": (27, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "cherry": (31, (10, 13, 17), (0, 0, 0), (1, 1, 1)),
        },
        dishes={
            "cake": ("stand", "sponge", "cream"),
            "cake_berry": ("stand", "sponge", "cream", "strawberry"),
            "tall": ("stand", "sponge", "cream", "choco"),
            "tall_berry": ("stand", "sponge", "cream", "choco", "strawberry"),
            "tall_cherry": ("stand", "sponge", "cream", "choco", "cherry"),
            "croissant": ("croissant",),
            "cocoa": ("cocoa",),
            "cocoa_mallow": ("cocoa", "mallow"),
            "macaron": ("macaron",),
            "eclair": ("eclair",),
            "eclair_pistachio": ("eclair", "pistachio"),
        },
        made_in={"croissant": "bakery", "cocoa": "cocoa_machine", "cocoa_mallow": "cocoa_machine", "macaron": "tower", "eclair": "oven", "eclair_pistachio": "oven"},
        road="""
            coin food smile coin dish  coin/crowd coin/family smile coin+clock coin*
            food smile-trash coin dish/crowd food  coin+clock dish coin-leave coin food*
            smile/crowd coin food coin+clock coin/family  smile-leave food coin/crowd coin* two
            food+clock coin smile dish coin/crowd*  food dish+clock two-leave smile coin/family*""",
        cost=(680, 74),
        gems=(20, 45),
        sold_from=1,
        hungry=(25, 62),
        harder=5,
        last_stage=13,
        places=3,
    ),
    # Fruit waits in the glasses until the jug has gone over all of them.
    6: dict(
        items={
            "berry": (1, (13, 17, 22), (0, 0, 0), (1, 1, 1)),
            "milk": (1, (9, 12, 16), (0, 0, 0), (1, 1, 1)),
            "glass": (1, (0, 3, 6), (0, 0, 0), (3, 4, 4)),
            "jug": (1, (0, 0, 0), (2, 1.7, 1.4), (2, 3, 4)),
            "mango": (2, (14, 18, 23), (0, 0, 0), (1, 1, 1)),
            "greens": (4, (17, 22, 28), (0, 0, 0), (1, 1, 1)),
            "bowl": (4, (0, 4, 8), (0, 0, 0), (2, 2, 2)),
            "tomato": (7, (11, 14, 18), (0, 0, 0), (1, 1, 1)),
            "pumpkin": (11, (26, 33, 43), (0, 0, 0), (1, 1, 1)),
            "kettle": (11, (0, 0, 0), (4.2, 3.8, 3.4), (1, 2, 3)),
            "feta": (15, (12, 15, 20), (0, 0, 0), (1, 1, 1)),
            "skewer": (19, (28, 36, 46), (0, 0, 0), (1, 1, 1)),
            "fire": (19, (0, 0, 0), (4, 3.5, 3), (1, 1, 1)),
            "mint": (24, (9, 12, 15), (0, 0, 0), (1, 1, 1)),
            "honey": (29, (24, 31, 40), (0, 0, 0), (1, 1, 1)),
            "hive": (29, (0, 0, 0), (4.5, 3.8, 3), (1, 2, 3)),
        },
        dishes={
            "berry_smoothie": ("glass", "berry", "milk"),
            "mango_smoothie": ("glass", "mango", "milk"),
            "berry_mint": ("glass", "berry", "milk", "mint"),
            "mango_mint": ("glass", "mango", "milk", "mint"),
            "salad": ("bowl", "greens"),
            "salad_tomato": ("bowl", "greens", "tomato"),
            "salad_full": ("bowl", "greens", "tomato", "feta"),
            "soup": ("pumpkin",),
            "skewer": ("skewer",),
            "honey": ("honey",),
        },
        made_in={"soup": "kettle", "skewer": "fire", "honey": "hive"},
        road="""
            coin food coin+clock food smile  dish+clock coin/crowd smile coin+clock coin*
            food coin+clock smile/family dish coin-leave  coin/crowd food+clock coin smile dish+clock*
            coin/family two coin+clock food smile-leave  coin/crowd dish+clock coin* food+clock two
            coin smile/crowd food+clock coin/family coin+clock*  dish-leave smile two coin+clock coin/family*""",
        cost=(1000, 78),
        gems=(20, 50),
        sold_from=1,
        hungry=(25, 65),
        harder=6,
        last_stage=13,
    ),
    # The tulip event: the diner again, for everybody with the same things. Each stage ends with a hard level.
    101: dict(
        items={
            "patty": (1, (8, 0, 0), (0, 0, 0), (1, 1, 1)),
            "bun": (1, (5, 0, 0), (0, 0, 0), (1, 1, 1)),
            "pan": (1, (0, 0, 0), (2.7, 0, 0), (2, 2, 2)),
            "plate": (1, (2, 0, 0), (0, 0, 0), (2, 2, 2)),
            "cola": (1, (7, 0, 0), (0, 0, 0), (1, 1, 1)),
            "soda_machine": (1, (0, 0, 0), (2.7, 0, 0), (2, 2, 2)),
            "cheese": (5, (5, 0, 0), (0, 0, 0), (1, 1, 1)),
            "fries": (9, (10, 0, 0), (0, 0, 0), (1, 1, 1)),
            "fryer": (9, (0, 0, 0), (3.5, 0, 0), (1, 1, 1)),
            "lettuce": (13, (6, 0, 0), (0, 0, 0), (1, 1, 1)),
            "donut": (18, (10, 0, 0), (0, 0, 0), (1, 1, 1)),
            "donut_stand": (18, (0, 0, 0), (4, 0, 0), (2, 2, 2)),
        },
        dishes={
            "burger": ("plate", "bun", "patty"),
            "burger_cheese": ("plate", "bun", "patty", "cheese"),
            "burger_lettuce": ("plate", "bun", "patty", "lettuce"),
            "burger_full": ("plate", "bun", "patty", "cheese", "lettuce"),
            "cola": ("cola",),
            "fries": ("fries",),
            "donut": ("donut",),
        },
        made_in={"fries": "fryer", "donut": "donut_stand", "cola": "soda_machine"},
        road="""
            coin smile dish coin/crowd*  coin food smile coin*  food coin dish/crowd coin*
            coin smile food/crowd coin-burn coin*  food dish coin/crowd smile coin/family*""",
        hungry=(35, 30),
        harder=2,
        is_event=True,
    ),
}
