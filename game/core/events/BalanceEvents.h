#pragma once

// Something that the player owns has changed. Who shows a balance reads it anew: most of these carry nothing.

enum class BoostType;
enum class SpinWheelType { Silver, Gold };  // that are turned with loyalty cards

struct BoostChangeEvent {};
struct BoostUnlimitChangeEvent {};
struct CardDecoChangeEvent {};
struct CoinChangeEvent {};
struct FashionCardChangeEvent {};
struct GemChangeEvent {};
struct HeartChangeEvent {};
struct LoyaltyCardChangeEvent {};
struct RubyChangeEvent {};
struct StoneChangeEvent {};
struct TicketMiniGameChangeEvent {};
struct UnLimitHeartEvent {};

// The free period of one booster has begun or ended.
struct BoostUnlimitGPChangeEvent {
  BoostType boostType;
  bool hasUnlimit = false;
};

struct CostGemEvent {
  int number = 0;
};

// A wheel turns: its price is shown as paid before it is taken.
struct LoyaltyCardFakeChangeEvent {
  int numCardChange = 0;
  SpinWheelType spinType;
};
