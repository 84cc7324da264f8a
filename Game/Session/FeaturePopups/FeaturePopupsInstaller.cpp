#include "Game/Session/FeaturePopups/FeaturePopupsInstaller.h"

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Interface/LiveOps/IDailyRewardsService.h"
#include "Game/Services/Interface/LiveOps/IDiggingFeatureService.h"
#include "Game/Services/Interface/LiveOps/ILavaQuestAnnouncementService.h"
#include "Game/Services/Interface/LiveOps/IPuzzleEventFeatureService.h"
#include "Game/Services/Interface/LiveOps/IWeekendRaceSystem.h"
#include "Game/Services/Interface/Offers/IBirthdayOfferService.h"
#include "Game/Services/Interface/Offers/IDecoyOfferService.h"
#include "Game/Services/Interface/Offers/IEndlessTreasureService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Game/Session/FeaturePopups/CascadeEventsMainFlowPopup.h"
#include "Game/Session/FeaturePopups/WinStreakMainFlowPopup.h"

namespace Game::Session::FeaturePopups {

using namespace Services::LiveOps;
using namespace Services::Offers;
using Engine::Container;
using Engine::Task;
using enum PopupShowResult;
using enum StartupPopupCategory;

namespace {

constexpr const char* Placement = "main";

// With `Yes`, the next popup waits until the player has closed the screen with the bought rewards. If nothing was
// bought, it does not wait, so `Yes` does no harm for a popup that sells nothing.
enum class Sells : uint8_t { No, Yes };

template <class Service>
struct FeatureWindow {
    std::string_view id;
    StartupPopupCategory category;
    Sells sells;
    Task<bool> (*isDue)(Service& service);
    Task<PopupShowResult> (*show)(Service& service);
};

template <class Service>
class FeaturePopup : public IFeatureMainFlowPopup, Engine::ServiceUser {
public:
    FeaturePopup(const FeatureWindow<Service>& feature, Container& services)
        : ServiceUser(services), m_feature(feature), m_showing(Get<Engine::Frame>().Errors()) {}

    std::string_view Id() const override { return m_feature.id; }
    StartupPopupCategory Category() const override { return m_feature.category; }
    Task<bool> NeedShowAsync() override {
        auto* service = Services().template Try<Service>();
        co_return (service && co_await m_feature.isDue(*service));
    }
    // The feature continues to show its window even if the player leaves the main screen meanwhile.
    Task<PopupShowResult> ShowAsync() override {
        const auto result = co_await m_showing.Join(m_feature.show(Get<Service>()));
        auto* purchases = Services().template Try<Services::Purchases::IRewardsCompleteFlow>();
        if (result == Shown && m_feature.sells == Sells::Yes && purchases) co_await purchases->WaitForCloseAsync();
        co_return result;
    }

private:
    const FeatureWindow<Service> m_feature;
    Engine::TaskScope m_showing;
};

template <class Service>
void Add(Container& container, FeatureWindow<Service> feature) {
    container
        .Single<FeaturePopup<Service>>(
            [feature](Container& c) { return std::make_unique<FeaturePopup<Service>>(feature, c); })
        .template As<IFeatureMainFlowPopup>();
}

}

void InstallFeaturePopups(Container& container) {
    Add<IStarterOfferService>(
        container, {"starter-offer", Offer, Sells::Yes, [](auto& offer) { return offer.CanShowPopupAsync(false); },
                    [](auto& offer) -> Task<PopupShowResult> {
                        co_await offer.TryShowStarterOfferPopupAsync(Placement);
                        co_return Shown;
                    }});
    Add<IDecoyOfferService>(container,
                            {"Decoy-offer", Offer, Sells::Yes, [](auto& offer) { return offer.TryShowPopupAsync(false); },
                             [](auto& offer) -> Task<PopupShowResult> {
                                 co_await offer.TryShowDecoyOfferPopupAsync(Placement);
                                 co_return Shown;
                             }});
    Add<IBirthdayOfferService>(container,
                               {"bd_offer", Offer, Sells::Yes, [](auto& offer) { return offer.TryShowPopupAsync(false); },
                                [](auto& offer) -> Task<PopupShowResult> {
                                    co_await offer.TryShowBirthdayOfferPopupAsync(Placement, false);
                                    offer.MarkPopupShown();
                                    co_return Shown;
                                }});
    Register<WinStreakMainFlowPopup, IFeatureMainFlowPopup>(container);
    Add<IPiggyBankService>(container,
                           {"piggy-bank", Offer, Sells::Yes, [](auto& bank) { return bank.CanShowPopupAsync(false); },
                            [](auto& bank) -> Task<PopupShowResult> {
                                bank.UpdatePreviousCoinsProgress();
                                co_await bank.TryShowPiggyBankPopupAsync(Placement);
                                co_return Shown;
                            }});
    Add<IEndlessTreasureService>(
        container, {"endless-treasure", Offer, Sells::Yes, [](auto& treasure) { return treasure.CanShowPopupAsync(false); },
                    [](auto& treasure) -> Task<PopupShowResult> {
                        co_await treasure.TryShowPopupAsync(Placement);
                        co_return Shown;
                    }});
    Add<IWeekendRaceSystem>(
        container, {"weekend_race", Feature, Sells::No, [](auto& race) -> Task<bool> { co_return race.ShouldExitToMain(); },
                    [](auto& race) -> Task<PopupShowResult> {
                        co_await race.RunMainMenuFlow();
                        co_return Shown;
                    }});
    Add<IPuzzleEventFeatureService>(
        container, {"puzzle_event", Feature, Sells::No, [](auto& puzzle) { return puzzle.NeedShowMainFlowAsync(); },
                    [](auto& puzzle) -> Task<PopupShowResult> {
                        co_await puzzle.ShowMainFlowAsync();
                        co_return Shown;
                    }});
    Add<IDailyRewardsService>(container, {"daily-rewards", Feature, Sells::Yes,
                                          [](auto& days) -> Task<bool> { co_return days.CanShowPopup(Placement); },
                                          [](auto& days) -> Task<PopupShowResult> {
                                              co_await days.TryShowDailyRewardsPopupAsync(Placement);
                                              co_return Shown;
                                          }});
    Register<CascadeEventsMainFlowPopup, IFeatureMainFlowPopup>(container);
    Add<IDiggingFeatureService>(container, {"digging_event", Feature, Sells::No,
                                            [](auto& digging) -> Task<bool> { co_return digging.IsFirstShowReady(); },
                                            [](auto& digging) -> Task<PopupShowResult> {
                                                co_await digging.RunMainMenuFlow();
                                                co_return Shown;
                                            }});
    Add<ILavaQuestAnnouncementService>(
        container, {"lava_quest", Feature, Sells::Yes, [](auto& quest) { return quest.CanShowPopupAsync(false); },
                    [](auto& quest) -> Task<PopupShowResult> {
                        co_return co_await quest.TryShowAnnouncementPopupAsync(Placement) ? Stop : Shown;
                    }});
}

}
