#pragma once

// Somebody of the staff has changed clothes.
struct OutfitWornEvent {};
