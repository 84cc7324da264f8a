#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Game/Services/Player/Revive/ReviveOfferType.h"

// The boxes with offers that stand below the windows of a lost level and of missing lives.
namespace Game::Services::Revive {

// Which window has the box at its foot.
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

// What a box may want to know of the window.
struct ReviveFooterContext {
    std::string placementName;  // "out_of_moves", "no_moves_left", "are_you_sure", or where lives are missing
    ReviveBoxCallingSource callingSource = ReviveBoxCallingSource::PausePopup;
    int32_t movesCost = 0;       // coins for which the window itself helps
    int32_t remainingCards = 0;  // 0 where it knows none
};

// What every box shows. Its button fires `PurchaseRequested` of the offer's notifier, with the placement.
struct ReviveFooterBoxData {
    std::vector<Rewards::GameRewardEntry> rewards;
    std::string placement;
    // In the store: as the player reads it, and with the code of the currency. Empty for what costs no money.
    std::string localizedPrice;
    std::string isoPrice;
    bool inAppInitialized = false;  // the store can sell
    // Never null in what the service gives.
    Offers::GameplayOfferNotifier* notifier = nullptr;
};

// Pictures are names of sprites, and templates those of files in Assets/Templates.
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
    int32_t rewardAmount = 0;  // moves, or coins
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
    std::vector<ReviveFooterBox> items;  // in the order in which they are shown
    bool paginatorEnabled = false;       // they lie on pages

    bool HasItems() const { return !items.empty(); }
};

class IRevivePopupFooterBoxService {
public:
    virtual ~IRevivePopupFooterBoxService() = default;

    // What was shown makes way. Whoever shows it asks again, for the next one.
    Engine::Signal<> FooterHidden;

    // Without items if no offer fits.
    virtual Engine::Task<ReviveFooterBoxContent> TryGetFooterBoxDataAsync(ReviveFooterContext context,
                                                                          std::string placement) = 0;
    // To be called when the content is seen: the time of an offer begins to run.
    virtual void Activate(const ReviveFooterBoxContent& content) = 0;
};

}
