#pragma once

#include <optional>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"

// What offers say of themselves to the window of a lost level, at whose foot they may stand.
namespace Game::Services::Offers {

class IOfferOnRevive {
public:
    virtual ~IOfferOnRevive() = default;
    // It runs, and the player has seen it.
    virtual bool IsOfferActive() const = 0;
    virtual bool HasActiveOfferShow() const = 0;
    // `reviveCoins`: what it costs to go on with the level.
    virtual bool IsAvailableOnRevive(int32_t reviveCoins) const = 0;
    virtual std::vector<Rewards::GameRewardEntry> GetCurrentOfferRewards() const = 0;
    virtual std::string GetLocalizedPrice() const = 0;
    virtual std::string GetIsoPrice() const = 0;
    virtual GameplayOfferNotifier& Notifier() = 0;
    // Its time begins to run, if it does not yet.
    virtual void StartTimer() = 0;
};

struct StarterOfferMainReward {
    Rewards::RewardType type{};
    std::string icon;  // the name of a sprite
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
    // With fewer it cannot be bought. None if there is no bank.
    virtual std::optional<int32_t> MinTargetCoins() const = 0;
    virtual bool IsRoyal() const = 0;
    // Its picture as a template, or nothing.
    virtual std::string IconTemplate() const = 0;
    // Whether it is a coin bank, for players who would rather not have a pig.
    virtual bool UseAlternativeIcon() const = 0;
};

// An edition of the birthday offer, as it is now.
struct BirthdayOfferOnRevive {
    std::vector<Rewards::GameRewardEntry> rewards;
    int32_t tagType = 0;
    int32_t tagDiscount = 0;
    std::string localizedPrice;
    std::string isoPrice;
    std::string illustrationTemplate;  // or nothing, as the next one
    std::string backgroundTemplate;
    std::optional<Engine::Ticks> timeLeft;
};

class IBirthdayOfferOnRevive {
public:
    virtual ~IBirthdayOfferOnRevive() = default;
    // It runs, was not bought, and the player has seen it.
    virtual bool IsOfferActive() const = 0;
    // With its pictures loaded. It counts as shown at that place. Nothing if it sells nothing now.
    virtual Engine::Task<std::optional<BirthdayOfferOnRevive>> GetActiveOfferAsync(std::string placement) = 0;
    virtual GameplayOfferNotifier& Notifier() = 0;
};

}
