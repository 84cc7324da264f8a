/*
 * Defines the countable things a player can hold as compile-time constants, each made of two
 * string keys and a type. A constant holds no count: InventoryService.cpp pairs it with a field of
 * the save and finds that field by comparing ids. A new element therefore also needs an entry in
 * that table, or every inventory call that reads its count throws.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Game::Services::Inventory {

enum class InventoryType : int32_t { SoftCurrency, HardCurrency, Booster, StarterBooster, EventToken, OfferValues };
ENUM_NAMES(InventoryType, SoftCurrency, HardCurrency, Booster, StarterBooster, EventToken, OfferValues)

struct InventoryElementId {
    // A view that owns no text. The constants below point to string literals, so they stay valid
    // for the whole run.
    std::string_view key;           // also the name of its RewardType, except for DiggingToken and Lives
    std::string_view analyticsKey;  // two elements may share it
    InventoryType type = InventoryType::SoftCurrency;

    // Leaves out analyticsKey, so Coins and PiggyBankCoins stay different elements although both
    // are reported as "coins".
    bool operator==(const InventoryElementId& other) const { return key == other.key && type == other.type; }
    std::string ToString() const { return std::string(key) + " (" + std::string(Engine::NameOf(type)) + ")"; }
};

namespace InventoryElements {

inline constexpr InventoryElementId Coins{"Coins", "coins", InventoryType::SoftCurrency};
inline constexpr InventoryElementId Stars{"Stars", "stars", InventoryType::SoftCurrency};
inline constexpr InventoryElementId Lives{"Lives", "lives", InventoryType::HardCurrency};
inline constexpr InventoryElementId Hint{"Hint", "booster_hint", InventoryType::Booster};
inline constexpr InventoryElementId Undo{"Undo", "booster_undo", InventoryType::Booster};
inline constexpr InventoryElementId Joker{"Joker", "booster_joker", InventoryType::Booster};
inline constexpr InventoryElementId Magnet{"Magnet", "magnet_card", InventoryType::StarterBooster};
inline constexpr InventoryElementId Hammer{"Hammer", "hammer_card", InventoryType::StarterBooster};
inline constexpr InventoryElementId Keys{"Keys", "keys", InventoryType::EventToken};
inline constexpr InventoryElementId CascadeEventToken{"CascadeEventToken", "crowns", InventoryType::EventToken};
inline constexpr InventoryElementId Puzzles{"Puzzles", "puzzle_tokens", InventoryType::EventToken};
inline constexpr InventoryElementId DiggingToken{"DiggingToken", "digging_spade", InventoryType::EventToken};
inline constexpr InventoryElementId PiggyBankCoins{"PiggyBankCoins", "coins", InventoryType::OfferValues};

}

}
