#include "Game/RewardFlights/Bought/RewardsStage.h"

#include "Game/RewardFlights/Bought/RewardAnimationCallbackProcesses.h"
#include "Game/RewardFlights/Bought/RewardItemFactory.h"
#include "Game/RewardFlights/Bought/RewardItemView.h"
#include "Game/Services/Interface/TopBar/HoodService.h"

namespace Game::RewardFlights::Bought {

using Services::TopBar::HoodCounterId;

RECORD_MEMBERS(RewardTargetAnchor, "RewardTargetAnchor", target)

void PlaceRewardsOver(std::span<IRewardItemView* const> items, const Object& tiles) {
    const auto shown = tiles.Children();
    for (size_t i = 0; i < std::min(items.size(), shown.size()); ++i) {
        auto& item = dynamic_cast<RewardItemView&>(*items[i]);
        item.HideText();
        item.RectTransform().LayOut();
        const Engine::Vector2 way = shown[i]->Find("Icon")->WorldPosition() - item.RectTransform().Owner().WorldPosition();
        item.Owner().SetWorldPosition(item.Owner().WorldPosition() + way);
    }
}

void RewardTargetAnchor::Await() {
    if (auto* animator = Owner().Get<Animator>()) animator->SetFlag("Awaits", true);
}

void RewardTargetAnchor::Land() {
    auto* animator = Owner().Get<Animator>();
    if (!animator) return;
    animator->SetFlag("Awaits", false);
    animator->Play("land");
}

Task<std::vector<IRewardItemView*>> RewardsShow::PrepareAsync(IRewardsStage& stage,
                                                              std::vector<Services::Rewards::GameRewardEntry> rewards,
                                                              std::string featureId) {
    while (!stage.RewardsRoot().Children().empty()) stage.RewardsRoot().Children().back()->Destroy();
    std::vector<IRewardItemView*> items;
    for (const auto& reward : rewards) {
        if (!IsDisplayable(reward)) continue;
        items.push_back(co_await Get<RewardItemFactory>().CreateAsync(reward, stage.RewardsRoot(), featureId));
    }
    co_return items;
}

Task<> RewardsShow::FlyAsync(IRewardsStage& stage, std::vector<IRewardItemView*> items, float stagger,
                             std::function<void()> onLanded) {
    auto flying = Services::Rewards::RewardType::None;
    RewardResolveContextBuilder builder;
    builder.WithView([&, this](RewardTargetId target) { return GetTargetWorld(stage, target, flying); }, &stage.TokensRoot())
        .WithProvider(Get<RewardAnimationCallbackProcessProvider>())
        .AddStartHook([&flying](const IRewardItemView& item) { flying = item.Type(); });
    if (onLanded) builder.AddFinishHook([&onLanded](const IRewardItemView&) { onLanded(); });
    co_await stage.ResolveSequentialAsync(std::move(items), stagger, builder.Build());
}

Engine::Vector2 RewardsShow::GetTargetWorld(IRewardsStage& stage, RewardTargetId target,
                                            Services::Rewards::RewardType type) const {
    const auto counter = [this](HoodCounterId id) { return Get<Services::TopBar::HoodService>().GetCounterView(id); };
    const Services::TopBar::HoodCounterView* place = nullptr;
    if (target == RewardTargetId::CoinsCounter) place = counter(HoodCounterId::Coins);
    if (target == RewardTargetId::LivesCounter) place = counter(HoodCounterId::Lives);
    if (type == Services::Rewards::RewardType::Stars) {
        // The star counter is hidden if the town is switched off. The stars then fly to an anchor of the window
        // instead.
        place = counter(HoodCounterId::Stars);
        if (place && !place->IsShown()) place = nullptr;
    }
    return place ? place->IncrementAnimationTarget().WorldPosition() : stage.GetTargetWorld(target);
}

}
