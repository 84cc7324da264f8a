#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Town/Rules/MetaReducer.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Town {

enum class MetaOperationStatus : int32_t { Success, Rejected, NotInitialized, Reentrant, NotAvailable };
ENUM_NAMES(MetaOperationStatus, Success, Rejected, NotInitialized, Reentrant, NotAvailable)

struct MetaOperationResult {
    MetaOperationStatus status = MetaOperationStatus::Success;
    MetaDomainEvent rejection;  // the violated rule, if the status is Rejected
    std::vector<RewardGrant> grants;

    bool IsSuccess() const { return status == MetaOperationStatus::Success; }
};
// For example "Success_1" with one reward, "PurchaseObject_NoKey_village_house" or "NotAvailable".
std::string ToString(const MetaOperationResult& result);

// When a successful call returns, the stars are spent, the rewards are in the RewardsBufferService, and the listeners
// of IMetaStore know the new state.
class IMetaService {
public:
    virtual ~IMetaService() = default;
    // Throws if the regions cannot be loaded.
    virtual void Initialize() = 0;
    virtual MetaOperationResult PurchaseObject(const std::string& regionId, const std::string& objectId) = 0;
    virtual MetaOperationResult CompleteRegion(const std::string& regionId) = 0;
    virtual MetaOperationResult ClaimXpReward(const std::string& regionId, int32_t index) = 0;
    virtual MetaOperationResult ClaimRegionReward(const std::string& regionId) = 0;
    virtual MetaOperationResult ExchangeStars() = 0;
};

class MetaService : public IMetaService, Engine::ServiceUser {
public:
    explicit MetaService(Engine::Container& services);

    void Initialize() override;
    MetaOperationResult PurchaseObject(const std::string& regionId, const std::string& objectId) override;
    MetaOperationResult CompleteRegion(const std::string& regionId) override;
    MetaOperationResult ClaimXpReward(const std::string& regionId, int32_t index) override;
    MetaOperationResult ClaimRegionReward(const std::string& regionId) override;
    MetaOperationResult ExchangeStars() override;

private:
    void Load();
    template <class Decide>
    MetaOperationResult Modify(Decide decide, const char* spendReason);
    MetaOperationResult Commit(MetaState state, MetaReducerResult result, const char* spendReason);
    int32_t Stars() const;

    Velmora::Logging::IGlobalLogger& m_logger;
    std::optional<MetaReducer> m_reducer;  // empty until Initialize
    bool m_isProcessing = false;
    Engine::TaskScope m_saving;
};

}
