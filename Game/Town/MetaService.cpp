#include "Game/Town/MetaService.h"

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Town/MetaConfiguration.h"
#include "Game/Town/MetaGates.h"
#include "Game/Town/MetaSaves.h"
#include "Game/Town/MetaStore.h"

namespace Game::Town {

using Services::Rewards::IRewardService;
using Services::Rewards::RewardType;
using enum MetaOperationStatus;

std::string ToString(const MetaOperationResult& result) {
    if (result.status == Success) return "Success_" + std::to_string(result.grants.size());
    return result.status == Rejected ? ToString(result.rejection) : std::string(Engine::NameOf(result.status));
}

MetaService::MetaService(Engine::Container& services)
    : ServiceUser(services), m_logger(Get()), m_saving(Get<Engine::Frame>().Errors()) {}

void MetaService::Initialize() {
    auto& availability = Get<MetaAvailability>();
    availability.Set(MetaAvailabilityState::Available);
    try {
        Load();
    } catch (...) {
        availability.Set(MetaAvailabilityState::InitializationFailed);
        m_logger.Error("{0} initialization failed, feature is off for this session", LogTag);
        throw;
    }
}

void MetaService::Load() {
    if (m_reducer) return m_logger.Error("{0} repeated initialization ignored", LogTag);
    const MetaBalance& balance = Get<MetaConfigStore>().Balance();
    const MetaReducer reducer(balance);
    std::optional<MetaState> state = Get<MetaSaveRepository>().TryLoad();
    if (!state) state = CreateInitialState(balance);
    // An update of the game may have added a region after the last one that the player has completed.
    reducer.TryOpenNextRegion(*state);
    if (state->active) Get<MetaRegionBalanceFreezer>().Freeze(state->active->regionId);
    Get<IMetaStore>().Publish(std::move(*state));
    m_reducer.emplace(reducer);
}

int32_t MetaService::Stars() const { return Get<IRewardService>().GetBalance(RewardType::Stars).count; }

template <class Decide>
MetaOperationResult MetaService::Modify(Decide decide, const char* spendReason) {
    if (!m_reducer) {
        m_logger.Error("{0} operation before initialization", LogTag);
        return {.status = NotInitialized};
    }
    if (m_isProcessing) {
        m_logger.Error("{0} reentrant operation ignored", LogTag);
        return {.status = Reentrant};
    }
    m_isProcessing = true;
    const Engine::DisposableAction done([this] { m_isProcessing = false; });
    MetaState state = Get<IMetaStore>().State();
    MetaReducerResult result = decide(state);
    return Commit(std::move(state), std::move(result), spendReason);
}

MetaOperationResult MetaService::PurchaseObject(const std::string& regionId, const std::string& objectId) {
    return Modify([&](MetaState& state) { return m_reducer->PurchaseObject(state, regionId, objectId, Stars()); },
                  "meta_purchase_object");
}

MetaOperationResult MetaService::CompleteRegion(const std::string& regionId) {
    return Modify([&](MetaState& state) { return m_reducer->CompleteRegion(state, regionId, Stars()); },
                  "meta_complete_region");
}

MetaOperationResult MetaService::ClaimXpReward(const std::string& regionId, int32_t index) {
    return Modify([&](MetaState& state) { return m_reducer->ClaimXpReward(state, regionId, index); }, "");
}

MetaOperationResult MetaService::ClaimRegionReward(const std::string& regionId) {
    return Modify([&](MetaState& state) { return m_reducer->ClaimRegionReward(state, regionId); }, "");
}

MetaOperationResult MetaService::ExchangeStars() {
    return Modify([&](MetaState& state) { return m_reducer->ExchangeStars(state, Get<StarExchangeConfig>(), Stars()); },
                  "meta_exchange_stars");
}

MetaOperationResult MetaService::Commit(MetaState state, MetaReducerResult result, const char* spendReason) {
    if (!result.IsSuccess()) {
        m_logger.Debug("{0} {1}", LogTag, ToString(result.rejection));
        return {.status = Rejected, .rejection = std::move(result.rejection)};
    }
    if (result.spentStars >= 1 && !Get<IRewardService>().TrySpend({RewardType::Stars, result.spentStars},
                                                                  {.reason = spendReason, .placement = "meta"})) {
        m_logger.Error("{0} currency desync: reducer approved spending {1} stars but TrySpend failed", LogTag,
                       result.spentStars);
        return {.status = Rejected};
    }
    if (!result.grants.empty()) Get<MetaRewardsService>().Grant(result.grants);
    if (state.active) Get<MetaRegionBalanceFreezer>().Freeze(state.active->regionId);
    Get<MetaSaveRepository>().Save(state);
    // The town and its rewards are stored in two files, which must be saved together.
    if (!result.grants.empty()) m_saving.Run(Get<MetaRewardsService>().SaveWithPlayer());
    Get<IMetaStore>().Publish(std::move(state));
    return {.grants = std::move(result.grants)};
}

}
