#include "Game/MainScreen/Rewards/MainRewardsQueuePlayer.h"

#include "Engine/Tasks/Together.h"
#include "Game/RewardFlights/Home/RewardItemFactory.h"
#include "Game/Services/Interface/Windows/MainRewardTargetWorldProvider.h"
#include "Game/TopBar/HoodCoinsCounter.h"

namespace Game::MainScreen {

using RewardFlights::Home::RewardItemFactory;

Task<> MainRewardsQueuePlayer::PlayAsync(std::vector<Services::RewardsBuffer::RewardEntry> rewards, MainWindowView& view) {
    RewardFlights::Home::RewardResolveContextBuilder builder;
    builder.WithView([&view](MainFlowRewardTargetId target) { return view.GetTargetWorld(target); }, &view.TokensRoot())
        .WithProvider(Get<RewardFlights::Home::RewardAnimationCallbackProcessProvider>());
    const auto counterOf = [&hood = Get<Services::TopBar::HoodService>()](const IMainRewardItemView& item) {
        auto* counter = hood.GetCounterView(Services::TopBar::HoodCounterId::Coins);
        return item.Type() == Services::Rewards::RewardType::Coins ? dynamic_cast<TopBar::HoodCoinsCounterView*>(counter)
                                                                   : nullptr;
    };
    builder
        .AddTokenHook([=](IMainRewardItemView& item, int32_t, int32_t tokenCount) {
            if (auto* coins = counterOf(item)) coins->OnCoinLanded(tokenCount);
        })
        .AddFinishHook([=](IMainRewardItemView& item) {
            if (auto* coins = counterOf(item)) coins->SetAddCoinsActive(false);
        });
    std::vector<Task<>> flights;
    for (const auto& reward : rewards) {
        auto* item = co_await Get<RewardItemFactory>().CreateAsync(reward, view.RewardsRoot());
        TaskSource<> allowNext;
        flights.push_back(ResolveAsync(*item, builder.Build([allowNext](IMainRewardItemView& shown) mutable {
            shown.Consume();
            allowNext.SetValue();
        }),
                                       allowNext));
        co_await allowNext.Wait();
    }
    co_await Engine::AllOf(std::move(flights));
}

Task<> MainRewardsQueuePlayer::ResolveAsync(IMainRewardItemView& item, MainFlowRewardResolveContext context,
                                            TaskSource<> allowNext) {
    const Engine::DisposableAction release(
        [object = Engine::Handle(dynamic_cast<Engine::Component&>(item).Owner()), allowNext]() mutable {
            if (object) object->Destroy();
            allowNext.SetValue();
        });
    co_await item.ResolveAsync(context);
}

MainRewardTargetResolver::MainRewardTargetResolver(Engine::Container& services, MainWindowView& view)
    : ServiceUser(services), m_view(view), m_installed(Get<MainRewardTargetWorldProvider>().SetResolver(
                                               [this](RewardTargetId target) { return Resolve(target); })) {}

Engine::Vector2 MainRewardTargetResolver::Resolve(RewardTargetId target) const {
    switch (target) {
        case RewardTargetId::CoinsCounter:
        case RewardTargetId::BottomBar:
            return m_view.GetTargetWorld(static_cast<MainFlowRewardTargetId>(target));
        case RewardTargetId::LivesCounter:
            if (const auto* lives =
                    Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Lives)) {
                return lives->IncrementAnimationTarget().WorldPosition();
            }
            return {};
        case RewardTargetId::None:
        case RewardTargetId::PuzzleCounter:
            return {};
    }
    return {};
}

}
