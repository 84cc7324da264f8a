#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Town/MetaService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Testers {

class MetaCheatsService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void EnterRegion();
    void LeaveRegion();
    void LogGates();
    void AddStars(int32_t amount);
    void PurchaseLeastBuiltObject();
    void ClaimNextXpReward();
    void ClaimRegionReward();
    void CompleteRegion();
    void ResetProgress();
    void LogState();
    void LogActiveRegion();
    void LogFrozenRegions();

private:
    // Logs a warning and returns null if no region is active.
    const Town::ActiveRegionState* TryGetActiveRegion();
    void Report(const Town::MetaOperationResult& result);
    int32_t StarsBalance() const;

    Town::IMetaService& m_service = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
