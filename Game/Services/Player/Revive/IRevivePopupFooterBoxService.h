#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Game/Services/Player/Revive/ReviveOfferType.h"

// Boxes with offers. They are shown at the bottom of the windows for a lost level, for giving up a level, and for
// buying lives.
namespace Game::Services::Revive {

// The window that shows the box. An "Are you sure?" window counts as the window that opened it.
enum class ReviveBoxCallingSource : int32_t { PausePopup, NoMovesPopup, OutOfMovesPopup, LivesPopup };

constexpr ReviveBoxCallingSource ToReviveBoxCallingSource(Windows::AreYouSureCallingSource source) {
    switch (source) {
        case Windows::AreYouSureCallingSource::NoMoves:
            return ReviveBoxCallingSource::NoMovesPopup;
        case Windows::AreYouSureCallingSource::OutOfMoves:
            return ReviveBoxCallingSource::OutOfMovesPopup;
        default:
            return ReviveBoxCallingSource::PausePopup;
    }
}
constexpr ReviveBoxCallingSource ToReviveBoxCallingSource(Windows::WinStreakAreYouSureCallingSource source) {
    return ToReviveBoxCallingSource(static_cast<Windows::AreYouSureCallingSource>(source));
}

struct ReviveFooterContext {
    std::string placementName;  // "out_of_moves", "no_moves_left", "are_you_sure" or "level_failed"
    ReviveBoxCallingSource callingSource = ReviveBoxCallingSource::PausePopup;
    int32_t movesCost = 0;       // price of the window's own offer, in coins
    int32_t remainingCards = 0;  // 0 if the window does not know it
};

// The button of a box fires `PurchaseRequested` of `notifier` with `placement`.
struct ReviveFooterBoxData {
    std::vector<Rewards::GameRewardEntry> rewards;
    std::string placement;
    // The price in the store in two formats: for the player, and with the currency code. Both are empty if the offer is
    // not paid with money.
    std::string localizedPrice;
    std::string isoPrice;
    bool inAppInitialized = false;  // the store is ready for purchases
    // Never null in the boxes that a window receives, because every IReviveFooterBoxProvider sets it.
    Offers::GameplayOfferNotifier* notifier = nullptr;
};

// In the following payloads, icons are names of sprites, and templates are names of files in Assets/Templates.
struct StarterOfferFooterPayload : ReviveFooterBoxData {
    int32_t discountTag = 0;
    std::string mainRewardIcon;
    std::string mainRewardAmountText;
    Rewards::RewardType mainRewardType{};
};

struct PiggyBankFooterPayload : ReviveFooterBoxData {
    bool isRoyal = false;
    int32_t earnedCoins = 0;
    std::string iconTemplate;
    bool isCoinBank = false;
};

struct ReviveMovesOfferFooterPayload : ReviveFooterBoxData {
    ReviveOfferType offerType = ReviveOfferType::RewardedVideoMoves;
    int32_t rewardAmount = 0;  // moves, or coins for InAppCoins
    int32_t coinsCost = 0;
};

struct BirthdayOfferFooterPayload : ReviveFooterBoxData {
    int32_t tagType = 0;
    int32_t tagDiscount = 0;  // percent
    std::string illustrationTemplate;
    std::string backgroundTemplate;
    std::optional<Engine::Ticks> timeLeft;
};

using ReviveFooterBox = std::variant<StarterOfferFooterPayload, PiggyBankFooterPayload, ReviveMovesOfferFooterPayload,
                                     BirthdayOfferFooterPayload>;

struct ReviveFooterBoxContent {
    std::vector<ReviveFooterBox> items;
    bool paginatorEnabled = false;

    bool HasItems() const { return !items.empty(); }
};

class IRevivePopupFooterBoxService {
public:
    virtual ~IRevivePopupFooterBoxService() = default;

    // Fires when the current boxes must be hidden. The window should then request new ones.
    Engine::Signal<> FooterHidden;

    virtual Engine::Task<ReviveFooterBoxContent> TryGetFooterBoxDataAsync(ReviveFooterContext context,
                                                                          std::string placement) = 0;
    // Call when the content becomes visible. This starts the countdowns of the offers.
    virtual void Activate(const ReviveFooterBoxContent& content) = 0;
};

}
