#include "Modules/Ads/Mediation/FloorLogics/DynamicFloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

using Engine::Task;

void DynamicFloorLogic::Load() {
    if (m_requestData.adFloor.empty()) {
        LoadUnit(UnitId());
    } else {
        LoadAdWithFloor(UnitId(), m_requestData.adFloor);
    }
}

Task<> DynamicFloorLogic::RequestAdFloor(double revenue, std::string networkName) {
    auto request = co_await PrepareRequest(revenue, networkName, UnitId());
    if (!request) co_return;
    const Floor::DynamicFloorData reply = co_await m_api.RequestFloor(std::move(*request));
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_requestData.adFloor = reply.adFloor;
        m_requestData.requestId = reply.requestId;
    } else if (!m_requestData.updated) {
        m_requestData.adFloor = GeneralTextOf(FallbackFloor(revenue));
    }
    m_requestData.networkName = std::move(networkName);
    m_requestData.revenue = revenue;
    m_requestData.updated = true;
}

Task<> DynamicFloorLogic::RequestAdFloorThenLoad() {
    co_await RequestAdFloor(m_requestData.revenue, m_requestData.networkName);
    Load();
}

void DynamicFloorLogic::OnNoFill() {
    // The first ad is loaded without a floor price, so a lower price cannot help.
    if (!m_requestData.updated) return m_work.Run(RetryLogic());
    ++m_impressionTry;
    m_work.Run(RequestAdFloorThenLoad());
}

Task<> DynamicFloorLogic::OnAdHiddenEvent(std::string, MaxAdInfo shown) {
    if (IsSupportNetwork(shown.networkName)) co_await RequestAdFloor(shown.revenue, shown.networkName);
}

}
