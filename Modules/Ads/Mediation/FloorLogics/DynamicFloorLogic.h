#pragma once

#include "Modules/Ads/Mediation/FloorLogics/BackendFloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// Requests a new floor price after every shown ad, with the revenue of that ad.
class DynamicFloorLogic : public BackendFloorLogic {
public:
    using BackendFloorLogic::BackendFloorLogic;

    std::string UnitId() const override { return Get<IUnitsIdsProvider>().GetUnitId(AdUnit::Dynamic, m_type); }
    bool IsReportedToAnalytics(const MaxErrorInfo&) const override { return false; }
    void Load() override;
    Engine::Task<> OnAdHiddenEvent(std::string adUnitId, MaxAdInfo shown) override;

private:
    void OnNoFill() override;
    Engine::Task<> RequestAdFloor(double revenue, std::string networkName);
    Engine::Task<> RequestAdFloorThenLoad();
};

}
