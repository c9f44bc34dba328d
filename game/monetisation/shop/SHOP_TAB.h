#pragma once

// The tabs of the shop.
enum class SHOP_TAB { NONE, GEM, BOOST };
