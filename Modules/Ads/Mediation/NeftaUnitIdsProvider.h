#pragma once

#include <map>

#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Ads::Mediation {

// The ids in use.
using UnitIdsContainer = std::map<std::pair<AdUnit, AdElementType>, std::string>;

// Knows the id of each ad unit. Starts with the default ids of the settings. The backend can choose other ids from the
// settings, but cannot add any.
class NeftaUnitIdsProvider : public IUnitsIdsProvider {
public:
    NeftaUnitIdsProvider(const AdNetworksSettings& settings, const std::string& platform, Logging::ILogger& logger);

    bool TryApply(const AdsUnitIdsConfig& config) override;
    std::string GetUnitId(AdUnit unit, AdElementType type) const override;

protected:
    UnitIdsContainer m_ids;

private:
    const AdNetworksSettings& m_settings;
    const std::string m_platform;
    Logging::ILogger& m_logger;
};

}
