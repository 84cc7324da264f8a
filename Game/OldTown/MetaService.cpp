#include "Game/OldTown/MetaService.h"

#include <stdexcept>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Together.h"
#include "Game/Services/Foundation/Saves/Records/OldTown.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::OldTown {

using Services::Saves::OldTownData;
using Services::Saves::UserDataService;
using Velmora::Logging::IGlobalLogger;

Task<std::optional<MetaState>> MetaSaveRepository::LoadAsync() {
    MetaState state = MetaStateFactory::CreateInitial(Get<MetaConfigMapsProvider>().Config());
    state.claimedRoadRewards = Get<UserDataService>().Data<OldTownData>().claimedRoadRewards;
    co_return state;
}

Task<> MetaSaveRepository::SaveAsync(const MetaState& state) {
    auto& claimed = Get<UserDataService>().Data<OldTownData>().claimedRoadRewards;
    if (claimed == state.claimedRoadRewards) co_return;
    claimed = state.claimedRoadRewards;
    Get<UserDataService>().SavePlayerData();
}

Task<> MetaDownloader::DownloadSceneAsync(std::string) {
    constexpr double Seconds = 0.3;
    auto& logger = Get<IGlobalLogger>();
    logger.Debug("{0} start download scene async...", LogTag);
    co_await Get<Engine::Frame>().Seconds(Seconds);
    logger.Debug("{0} scene is downloaded async", LogTag);
}

MetaService::MetaService(Engine::Container& services) : ServiceUser(services), m_work(Services()) {}

Task<> MetaService::InitializeAsync() {
    const auto validation = Get<MetaConfigValidator>().Validate(&Get<MetaConfig>(), Get<RewardsMapProvider>());
    for (const std::string& error : validation.Errors()) m_logger.Error("{0} {1}", LogTag, error);
    if (!validation.IsValid()) throw std::runtime_error("MetaConfig validation failed");
    m_config.Initialize();
    m_logger.Debug("{0} Initialize", LogTag);

    auto kept = co_await Get<IMetaSaveRepository>().LoadAsync();
    m_store.Publish(kept ? std::move(*kept) : MetaStateFactory::CreateInitial(m_config.Config()));
    constexpr int32_t StarsToBeginWith = 100;
    co_await AddStarsAsync(StarsToBeginWith);
}

template <class Change>
Task<> MetaService::ModifyAsync(Messages messages, std::string subject, Change change) {
    if (m_isBusy) {
        m_logger.Debug(messages.refused, LogTag, subject);
        co_return;
    }
    m_isBusy = true;
    const Engine::DisposableAction done([this] { m_isBusy = false; });
    try {
        m_logger.Debug(messages.started, LogTag, subject);
        MetaState state = m_store.GetStateForModify();
        if (co_await change(state)) co_await PersistAndPublish(std::move(state));
    } catch (const std::exception& error) {
        m_logger.Error(messages.failed, LogTag, subject, error.what());
    }
}

Task<> MetaService::AddStarsAsync(int32_t amount) {
    return m_work.Join(ModifyAsync({"{0} add stars '{1}' cancelled - is already in progress", "{0} add stars {1}",
                                    "{0} add stars '{1}' exception: {2}"},
                                   std::to_string(amount), [this, amount](MetaState& state) -> Task<bool> {
                                       m_reducer.AddStars(state, amount);
                                       co_return true;
                                   }));
}

Task<> MetaService::PurchaseObjectAsync(ObjectKey key) {
    const std::string name = ToString(key);
    return m_work.Join(ModifyAsync(
        {"{0} purchase '{1}' cancelled - is already in progress", "{0} purchase '{1}'", "{0} purchase '{1}' exception: {2}"},
        name, [this, key = std::move(key)](MetaState& state) -> Task<bool> {
            const MetaReducerResult result = m_reducer.PurchaseObject(state, key);
            co_await HandleEvents(result.events);
            co_return true;
        }));
}

Task<> MetaService::AddClaimedRewardsAsync(XpRoadRewardsConfig reward) {
    return m_work.Join(ModifyAsync({"{0} add claimed rewards '{1}' cancelled - is already in progress",
                                    "{0} add claimed rewards '{1}'", "{0} add claimed rewards '{1}' exception: {2}"},
                                   std::to_string(reward.RequiredXp),
                                   [requiredXp = reward.RequiredXp](MetaState& state) -> Task<bool> {
                                       state.AddClaimedReward(requiredXp);
                                       co_return true;
                                   }));
}

Task<> MetaService::OpenNextSceneAsync() {
    co_await m_work.Join(ModifyAsync({"{0} open next scene cancelled - is already in progress", "{0} open next scene",
                                      "{0} open next scene after '{1}' failed, exception: {2}"},
                                     m_store.GetStateForModify().activeSceneId, [this](MetaState& state) -> Task<bool> {
                                         std::string error;
                                         const bool isOpen = m_reducer.TryOpenNextScene(state, error);
                                         if (!isOpen) {
                                             m_logger.Error("{0} open next scene after '{1}' failed, error: {2}", LogTag,
                                                            state.activeSceneId, error);
                                         }
                                         co_return isOpen;
                                     }));
}

bool MetaService::TryGetUnclaimedRewards(std::vector<XpRoadRewardsConfig>& rewards) const {
    const auto state = m_store.State();
    rewards.clear();
    for (const XpRoadRewardsConfig& reward : m_config.XpRoad()) {
        if (state->currentXp >= reward.RequiredXp && !state->IsClaimed(reward.RequiredXp)) rewards.push_back(reward);
    }
    return !rewards.empty();
}

Task<> MetaService::PersistAndPublish(MetaState state) {
    co_await Get<IMetaSaveRepository>().SaveAsync(state);
    m_store.Publish(std::move(state));
}

Task<> MetaService::HandleEvents(std::vector<MetaDomainEvent> events) {
    std::string text;
    for (const MetaDomainEvent& event : events) text += (text.empty() ? "" : ",") + ToString(event);
    m_logger.Debug("{0} events {1}", LogTag, text);

    std::vector<Task<>> downloads;
    for (const MetaDomainEvent& event : events) {
        if (event.type == MetaDomainEventType::PurchaseObject_NotEnoughStars) OnMetaEvent.Fire(event);
        if (event.type == MetaDomainEventType::SceneDownloadRequested) {
            downloads.push_back(HandleSceneDownload(event.sceneId));
        }
    }
    co_await Engine::AllOf(std::move(downloads));
}

Task<> MetaService::HandleSceneDownload(std::string sceneId) {
    const auto publish = [&](SceneContentStatus status) {
        MetaState state = m_store.GetStateForModify();
        SceneState* scene = state.FindScene(sceneId);
        if (!scene) throw std::out_of_range("there is no scene '" + sceneId + "'");
        scene->contentStatus = status;
        m_store.Publish(std::move(state));
    };
    publish(SceneContentStatus::Downloading);
    auto download = Get<IMetaDownloader>().DownloadSceneAsync(sceneId);
    co_await download.Settled();
    if (const auto error = download.Error()) {
        m_logger.Error("{0} scene '{1}' download exception: {2}", LogTag, sceneId,
                       Velmora::Logging::LoggedError(error).Text());
        publish(SceneContentStatus::Failed);
    } else {
        publish(SceneContentStatus::Ready);
    }
}

}
