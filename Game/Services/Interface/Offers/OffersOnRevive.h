#pragma once

#include <optional>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"

// Data of offers that can be shown at the bottom of the window of a lost level.
namespace Game::Services::Offers {

class IOfferOnRevive {
public:
    virtual ~IOfferOnRevive() = default;
    // Whether the offer was active at the last check, for example before its popup opened.
    virtual bool IsOfferActive() const = 0;
    // Checks whether the offer is active now.
    virtual bool HasActiveOfferShow() const = 0;
    // `reviveCoins` is the price of continuing the level. Some offers are only for players who have fewer coins.
    virtual bool IsAvailableOnRevive(int32_t reviveCoins) const = 0;
    virtual std::vector<Rewards::GameRewardEntry> GetCurrentOfferRewards() const = 0;
    virtual std::string GetLocalizedPrice() const = 0;
    virtual std::string GetIsoPrice() const = 0;
    virtual GameplayOfferNotifier& Notifier() = 0;
    // Starts the countdown of the offer if it is not running yet.
    virtual void StartTimer() = 0;
};

struct StarterOfferMainReward {
    Rewards::RewardType type{};
    std::string icon;  // name of the sprite
    std::string amountText;

    bool HasValue() const { return type != Rewards::RewardType::None && !icon.empty() && !amountText.empty(); }
};

class IStarterOfferOnRevive : public IOfferOnRevive {
public:
    virtual int32_t GetCurrentDiscountTag() const = 0;
    virtual StarterOfferMainReward GetMainReward() const = 0;
};

class IPiggyBankOnRevive : public IOfferOnRevive {
public:
    virtual int32_t EarnedCoins() const = 0;
    // The bank can be bought when it holds at least this many coins. Empty if there is no bank.
    virtual std::optional<int32_t> MinTargetCoins() const = 0;
    virtual bool IsRoyal() const = 0;
    // Template of the bank's picture, or an empty text.
    virtual std::string IconTemplate() const = 0;
    // Whether to show a coin bank instead of a pig.
    virtual bool UseAlternativeIcon() const = 0;
};

struct BirthdayOfferOnRevive {
    std::vector<Rewards::GameRewardEntry> rewards;
    int32_t tagType = 0;
    int32_t tagDiscount = 0;
    std::string localizedPrice;
    std::string isoPrice;
    std::string illustrationTemplate;  // this and the next member may be empty
    std::string backgroundTemplate;
    std::optional<Engine::Ticks> timeLeft;
};

class IBirthdayOfferOnRevive {
public:
    virtual ~IBirthdayOfferOnRevive() = default;
    // Whether the offer can be bought. Always false before the first call of IBirthdayOfferService::TryShowPopupAsync.
    virtual bool IsOfferActive() const = 0;
    // Loads the images of the offer, and reports to analytics that it is shown at `placement`. Returns nullopt if there
    // is nothing to sell.
    virtual Engine::Task<std::optional<BirthdayOfferOnRevive>> GetActiveOfferAsync(std::string placement) = 0;
    virtual GameplayOfferNotifier& Notifier() = 0;
};

}
