#include "Game/Town/Region/RegionHudController.h"

#include "Engine/Events/WaitAsync.h"
#include "Engine/Tasks/Together.h"
#include "Game/Services/Content/Audio/ButtonFeedback.h"
#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/ITimerFormatter.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFly.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"
#include "Game/TopBar/HoodStarsCounter.h"
#include "Game/Town/MetaConfiguration.h"

namespace Game::Town {

using Engine::CancellationToken;
using Engine::Vector2;
using Services::Audio::AudioClipType;
using Services::Rewards::RewardType;

Task<RegionExit> RegionHudController::ViewAsyncFlow(RegionHudContext context, RegionScreenView& view,
                                                    Velmora::Windows::WindowsInstanceToken, CancellationToken token) {
    if (context.regionId.empty()) context.regionId = m_store.State().ActiveRegionId();
    m_balance = Get<MetaConfigStore>().Balance().Find(context.regionId);
    if (!m_balance) throw std::logic_error("[Meta] region screen has no balance: " + context.regionId);
    m_view = &view;
    m_scene = context.scene;
    m_isEvening = !ActiveRegion();
    if (m_scene && m_isEvening) m_scene->SetEvening();
    RenderHeader();
    view.Appear();

    while (true) {
        if (!ActiveRegion() && !m_isEvening) {
            if (co_await HasLeftDuring(&RegionHudController::CelebrateAsync, token)) co_return RegionExit::Home;
            if (m_store.State().ActiveRegionId() != m_balance->regionId) co_return RegionExit::NextRegion;
        }
        if (co_await HasLeftDuring(&RegionHudController::ReceiveRewardsAsync, token)) co_return RegionExit::Home;
        RenderOffer();
        const RegionScreenIntent intent = co_await WaitForIntentAsync(token);
        Get<Services::Audio::ButtonFeedback>().Play();
        m_view->HideOffer();
        switch (intent.kind) {
            case RegionScreenIntentKind::Purchase:
                co_await PurchaseObjectAsync(intent.step, token);
                break;
            case RegionScreenIntentKind::CompleteCity:
                co_await CompleteTheCityAsync(token);
                break;
            case RegionScreenIntentKind::Leave:
                co_return RegionExit::Home;
        }
    }
}

Task<bool> RegionHudController::HasLeftDuring(Show show, CancellationToken token) {
    auto visit = Engine::CancellationSource::Linked({token});
    const auto leave = m_view->CloseClicked.Subscribe([&] { visit.Cancel(); });
    auto showing = (this->*show)(visit.Token());
    co_await showing.Settled();
    token.ThrowIfCancelled();
    if (visit.IsCancelled()) co_return true;
    showing.Take();
    co_return false;
}

const ActiveRegionState* RegionHudController::ActiveRegion() const {
    const auto& active = m_store.State().active;
    return active && active->regionId == m_balance->regionId && !active->isCompleted ? &*active : nullptr;
}

int32_t RegionHudController::Xp() const {
    const ActiveRegionState* region = ActiveRegion();
    return region ? region->xp.current : m_balance->totalXp;
}

const XpRewardBalance* RegionHudController::NextGift(int32_t xp) const {
    const auto& gifts = m_balance->xpRewards;
    const auto next = std::ranges::find_if(gifts, [xp](const auto& gift) { return gift.requiredXp > xp; });
    return next == gifts.end() ? nullptr : &*next;
}

int32_t RegionHudController::Stars() const {
    return Get<Services::Rewards::IRewardService>().GetBalance(RewardType::Stars).count;
}

std::string RegionHudController::TextOf(const std::string& id, const std::string& key) const {
    const auto& texts = Get<Engine::Texts>();
    return texts.Has("Town/" + id + key) ? texts.Get("Town/" + id + key) : key.empty() ? id : texts.Get("Town" + key);
}

void RegionHudController::RenderHeader() {
    const ActiveRegionState* region = ActiveRegion();
    m_view->SetRegionName(TextOf(m_balance->regionId, m_isEvening ? "/Complete" : ""));
    const auto steps = region ? region->steps : Progression{m_balance->totalSteps, m_balance->totalSteps};
    m_view->SetProgress(steps.current, steps.total);
    if (m_isEvening) m_view->HideProgress();
    const int32_t xp = Xp();
    const XpRewardBalance* next = NextGift(xp);
    if (!next) return m_view->HideNextGift();
    m_view->SetNextGift(xp, next->requiredXp);
}

void RegionHudController::RenderOffer() {
    const ActiveRegionState* region = ActiveRegion();
    if (!region) return;
    const auto left = GetRemainingWork(*region, *m_balance);
    if (left.IsEmpty() || Stars() < left.costStars) return;
    m_view->OfferCompleteCity(TextOf(m_balance->regionId, "/Finish"), left.costStars);
}

Task<RegionHudController::RegionScreenIntent> RegionHudController::WaitForIntentAsync(CancellationToken token) {
    using enum RegionScreenIntentKind;
    Engine::TaskSource<RegionScreenIntent> first;
    const auto when = [&first](Signal<>& signal, RegionScreenIntent intent) {
        return signal.Subscribe([&first, intent] { first.SetValue(intent); });
    };
    std::vector<Engine::Subscription> intents;
    intents.push_back(when(m_view->CloseClicked, {Leave}));
    intents.push_back(when(m_view->CompleteCityClicked, {CompleteCity}));

    std::vector<RegionObjectBubbleView*> bubbles;
    const auto steps = ActiveRegion() ? CollectAvailableSteps(*ActiveRegion(), *m_balance) : std::vector<RegionObjectStep>();
    for (const RegionObjectStep& step : steps) {
        const auto index = static_cast<int32_t>(bubbles.size());
        auto& bubble = *bubbles.emplace_back(&m_view->AcquireBubble());
        bubble.Bind(TextOf(step.objectId), step.costStars, Stars() >= step.costStars);
        m_view->PlaceBubble(bubble, AnchorOf(step.objectId), index);
        intents.push_back(when(bubble.BuyClicked, {Purchase, step}));
        intents.push_back(bubble.TooExpensiveClicked.Subscribe([this, cost = step.costStars] {
            Get<Services::Audio::ButtonFeedback>().Play();
            m_view->ExplainStars(cost - Stars());
        }));
    }
    const Engine::DisposableAction release([life = m_view->Life(), view = m_view, &bubbles] {
        for (auto* bubble : bubbles) {
            if (*life) view->ReleaseBubble(*bubble);
        }
    });
    // These tasks are not awaited, because the player may choose an action before all bubbles have appeared.
    std::vector<Task<>> appearing;
    for (auto* bubble : bubbles) appearing.push_back(bubble->ShowAsync(0.06f * static_cast<float>(appearing.size())));
    co_return co_await first.Wait(std::move(token));
}

// ---- Building

Task<> RegionHudController::PurchaseObjectAsync(RegionObjectStep step, CancellationToken token) {
    m_xpBeforeBuilding = Xp();
    const auto result = m_service.PurchaseObject(m_balance->regionId, step.objectId);
    if (!result.IsSuccess()) {
        m_logger.Warning("{0} purchase rejected: {1}", LogTag, ToString(result));
        co_return;
    }
    RenderHeader();
    const RegionObject* object = m_scene ? m_scene->Find(step.objectId) : nullptr;
    if (!object) co_return co_await BuildObjectAsync(RegionObjectBuild::FromStep(step), token);
    m_view->HideForBuilding();
    co_await m_scene->ZoomInAsync(*object, token);
    co_await BuildObjectAsync(RegionObjectBuild::FromStep(step), token);
    m_view->ShowAfterBuilding();
    co_await m_scene->ZoomOutAsync(token);
}

Task<> RegionHudController::CompleteTheCityAsync(CancellationToken token) {
    const ActiveRegionState* region = ActiveRegion();
    if (!region)
        co_return m_logger.Warning("{0} complete the city on a region that is not active: {1}", LogTag, m_balance->regionId);
    const auto builds = CollectRemainingBuilds(*region, *m_balance);
    m_xpBeforeBuilding = Xp();
    const auto result = m_service.CompleteRegion(m_balance->regionId);
    if (!result.IsSuccess()) {
        m_logger.Warning("{0} complete the city rejected: {1}", LogTag, ToString(result));
        co_return;
    }
    RenderHeader();
    std::vector<Task<>> all;
    for (const RegionObjectBuild& build : builds) all.push_back(BuildObjectAsync(build, token));
    co_await AllOf(std::move(all));
}

const Object* RegionHudController::AnchorOf(const std::string& objectId) const {
    const RegionObject* object = m_scene ? m_scene->Find(objectId) : nullptr;
    return object ? &object->Top() : nullptr;
}

Task<> RegionHudController::BuildObjectAsync(RegionObjectBuild build, CancellationToken token) {
    const Object* place = AnchorOf(build.objectId);
    const auto& stars = PlaceOf(Services::Windows::WindowsConstants::UiTokens::HoodStarsCounter, m_view->StarsSource());
    co_await FlyAsync({.picture = "star",
                       .from = stars.WorldPosition(),
                       .to = (place ? place : &m_view->FlyLayer())->WorldPosition(),
                       .count = build.costStars},
                      token);
    m_audio.PlayClip(AudioClipType::HouseClip);
    if (AnchorOf(build.objectId)) {
        const int32_t steps = m_balance->Find(build.objectId)->StepsCount();
        co_await m_scene->Find(build.objectId)->PlayBuildAsync(build.targetStep, steps, token);
    }
    // XP only counts towards gifts, so the popup with the new XP is left out after the last gift.
    if (NextGift(m_xpBeforeBuilding)) co_await PlayXpPopupAsync(AnchorOf(build.objectId), build.rewardXp, token);
}

Task<> RegionHudController::FlyAsync(Stream stream, CancellationToken token) {
    // With more than 9 pictures, the delay between them gets shorter, so that all have landed after about 1.5 seconds.
    constexpr float Apart = 0.1f, MostSeconds = 0.9f;
    const float scale = m_view->FlyLayer().WorldMatrix().MeanScale();
    Services::Ui::ScatterFlyBatch batch(Get<Engine::Tweens>(), Get<Engine::Frame>());
    co_await batch.RunAsync(
        {.count = stream.count,
         .startWorldPosition = stream.from,
         .targetWorldPosition = stream.to,
         .scatterRadius = 40 * scale,
         .motion = {.timing = {.scatterDuration = 0.08f, .flyDuration = 0.6f, .useUnscaledTime = true},
                    .useArcPath = true,
                    .arcWidth = 150 * scale,
                    .finalScale = 0.6f,
                    .scaleDownDelay = 0.35f,
                    .scaleDownDuration = 0.25f},
         .spawnDelay = std::min(Apart, MostSeconds / static_cast<float>(std::max(stream.count, 1))),
         .acquire = [&](int32_t) -> Services::Ui::ScatterFlyToTargetInstanceDto {
             return {Get<Engine::Templates>().Create("Town/Flying", m_view->FlyLayer(), {{"sprite", stream.picture}})};
         },
         .onArrived =
             [&](int32_t) {
                 m_audio.PlayClip(AudioClipType::RewardSingle, 0.6f);
                 if (stream.onArrived) stream.onArrived();
             }},
        std::move(token));
}

Task<> RegionHudController::PlayXpPopupAsync(const Object* target, int32_t xp, CancellationToken token) {
    Engine::Handle<Object> popup = Get<Engine::Templates>().Create("Town/XpPopup", m_view->FlyLayer());
    const Engine::DisposableAction gone([popup] {
        if (popup) popup->Destroy();
    });
    if (target) popup->SetWorldPosition(target->WorldPosition());
    popup->Find("Rising/Text")->Get<Label>()->SetText("+" + std::to_string(xp));
    co_await popup->Get<Animator>()->PlayToEnd("rise", std::move(token));
}

// ---- The end of a region

Task<> RegionHudController::CelebrateAsync(CancellationToken token) {
    m_isEvening = true;
    const auto rewards = ClaimDueRewards();
    m_view->HideForBuilding();
    // Evening falls while the celebration continues.
    std::optional<Task<>> evening;
    if (m_scene) evening = m_scene->PlayEveningAsync(token);
    co_await Get<Engine::Frame>().Seconds(1.2, token, Engine::TimeKind::Unscaled);
    m_audio.PlayClip(AudioClipType::WinScreenClip);
    RenderHeader();
    m_view->ShowAfterBuilding();
    auto bar = Get<Services::TopBar::HoodAccessService>().Access("TownFinale");
    bar.SetNavigationBar({.isShown = false});
    co_await Get<Engine::Frame>().Seconds(0.8, token, Engine::TimeKind::Unscaled);

    std::vector<Object*> pictures;
    RegionFinaleView& finale = ShowFinale(rewards, pictures);
    co_await WaitAsync(finale.GoOnClicked, token);
    Get<Services::Audio::ButtonFeedback>().Play();
    bar.Dispose();
    finale.Hide();
    co_await FlyRewardsHomeAsync(rewards, std::move(pictures), token);
}

RegionFinaleView& RegionHudController::ShowFinale(const std::vector<RewardGrant>& rewards, std::vector<Object*>& pictures) {
    const auto postcard = [this](const std::string& regionId) {
        return Get<Engine::Templates>().Exists("Town/Postcards/" + regionId) ? regionId : "elsewhere";
    };
    const std::string next = m_store.State().ActiveRegionId();
    const bool isLast = next == m_balance->regionId;
    RegionFinaleView& finale = m_view->AddFinale(isLast ? "" : postcard(next));
    if (isLast) {
        for (const RegionBalance& region : Get<MetaConfigStore>().Balance().regions)
            finale.AddPlace(postcard(region.regionId));
    }
    std::vector<RegionFinaleView::Reward> shown;
    for (const RewardGrant& reward : rewards) shown.push_back({IconOf(reward), AmountOf(reward)});
    pictures = finale.AddRewards(shown);
    finale.Show(isLast ? "" : TextOf(next), isLast ? Get<Engine::Texts>().Get("Town/Collect") : TextOf(next, "/Next"));
    return finale;
}

std::vector<RewardGrant> RegionHudController::ClaimDueRewards() {
    std::vector<RewardGrant> grants;
    // Adds up rewards of the same type, because the player sees one picture for each type.
    const auto take = [&grants](const MetaOperationResult& result) {
        for (const RewardGrant& grant : result.grants) {
            const auto same = std::ranges::find(grants, grant.type, &RewardGrant::type);
            if (same == grants.end()) {
                grants.push_back(grant);
            } else {
                same->amount += grant.amount;
            }
        }
    };
    const MetaBalance& balance = Get<MetaConfigStore>().Balance();
    for (const RegionBalance& region : balance.regions) {
        const RegionStatus status = GetRegionStatus(m_store.State(), balance, region.regionId);
        const RegionRewardsState* rewards = m_store.State().FindRewards(region.regionId);
        if (status == RegionStatus::Locked || !rewards) continue;
        const RegionRewardsState claimed = *rewards;
        const bool isComplete = status == RegionStatus::Completed;
        for (int32_t i = 0; i < static_cast<int32_t>(region.xpRewards.size()); ++i) {
            const bool isDue = isComplete || m_store.State().active->xp.current >= region.xpRewards[i].requiredXp;
            if (isDue && !claimed.IsXpRewardClaimed(i)) take(m_service.ClaimXpReward(region.regionId, i));
        }
        if (isComplete && !claimed.regionRewardsClaimed) take(m_service.ClaimRegionReward(region.regionId));
    }
    return grants;
}

Task<> RegionHudController::ReceiveRewardsAsync(CancellationToken token) {
    using Services::Windows::WindowsConstants::UiTokens::HoodStarsCounter;
    auto rewards = ClaimDueRewards();
    if (const auto exchanged = m_service.ExchangeStars(); exchanged.IsSuccess()) {
        rewards.insert(rewards.end(), exchanged.grants.begin(), exchanged.grants.end());
        co_await Get<Engine::Frame>().Next();  // the screen is laid out at the end of its first frame
        co_await FlyAsync({.picture = "star",
                           .from = PlaceOf(HoodStarsCounter, m_view->StarsSource()).WorldPosition(),
                           .to = m_view->FlyLayer().WorldPosition(),
                           .count = Get<StarExchangeConfig>().stars},
                          token);
    }
    if (rewards.empty()) co_return;
    std::vector<Engine::Handle<Object>> items;
    const Engine::DisposableAction gone([&items] {
        for (const auto& item : items) {
            if (item) item->Destroy();
        }
    });
    std::vector<Object*> places;
    std::vector<Task<bool>> arriving;
    for (const RewardGrant& reward : rewards) {
        const float place = static_cast<float>(items.size()) - static_cast<float>(rewards.size() - 1) / 2;
        Object& item = Get<Engine::Templates>().Create("Town/Reward", m_view->FlyLayer());
        Get<Engine::Templates>().Create("Common/Reward", *item.Find("Item"),
                                        {{"icon", IconOf(reward)}, {"text", AmountOf(reward)}});
        item.SetPosition(Vector2{208 * place, 0});
        arriving.push_back(item.Get<Animator>()->PlayToEnd("show", token));
        items.emplace_back(item);
        places.push_back(&item);
    }
    m_audio.PlayClip(AudioClipType::RewardMultiple);
    for (auto& one : arriving) co_await std::move(one);
    token.ThrowIfCancelled();
    for (Object* item : places) item->Get<Animator>()->Play("leave");
    co_await FlyRewardsHomeAsync(rewards, std::move(places), token);
}

Task<> RegionHudController::FlyRewardsHomeAsync(std::vector<RewardGrant> rewards, std::vector<Object*> from,
                                                CancellationToken token) {
    using namespace Services::Windows::WindowsConstants::UiTokens;
    constexpr int32_t Most = 12;
    // The counters start to count when the first picture lands. If the player leaves before that,
    // MetaRootFlowController credits the rewards.
    std::optional<Task<>> counting;
    const auto count = [&] {
        if (!counting) counting = ClaimPendingRewardsAsync(Services());
    };
    std::vector<Task<>> flights;
    for (size_t i = 0; i < rewards.size(); ++i) {
        const RewardType type = rewards[i].type;
        const bool isCounted = type == RewardType::Coins || type == RewardType::Stars;
        const auto home = type == RewardType::Coins   ? HoodCoinsCounter
                          : type == RewardType::Stars ? HoodStarsCounter
                                                      : NavigationBar_HomeButton;
        flights.push_back(FlyAsync({.picture = IconOf(rewards[i]),
                                    .from = from[i]->WorldPosition(),
                                    .to = PlaceOf(home, m_view->HomeButton()).WorldPosition(),
                                    .count = isCounted ? std::clamp(rewards[i].amount, 1, Most) : 1,
                                    .onArrived = count},
                                   token));
    }
    co_await AllOf(std::move(flights));
    token.ThrowIfCancelled();
    count();
    co_await std::move(*counting);
}

Task<> RegionHudController::ClaimPendingRewardsAsync(Engine::Container& services) {
    auto claiming = services.Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync();
    services.Get<Services::Economy::CoinAwardService>().FlushPending();
    services.Get<Services::Lives::IInfiniteLivesAwardService>().FlushPending();
    services.Get<TopBar::DisplayedStars>().ShowArrived();
    co_await std::move(claiming);
}

std::string RegionHudController::IconOf(const RewardGrant& reward) const {
    return Get<Services::Catalogues::ShopContentItemIconProvider>().GetIcon(reward.type);
}

std::string RegionHudController::AmountOf(const RewardGrant& reward) const {
    return Services::Catalogues::GetRewardAmountText(reward, Get<Services::Localization::ITimerFormatter>());
}

const Object& RegionHudController::PlaceOf(std::string_view uiToken, const Object& otherwise) const {
    const auto places = Get<Services::UiTokens::UiTokensService>().CurrentActivity();
    const Object* place = places ? places->Find(uiToken) : nullptr;
    return place ? *place : otherwise;
}

}
