/*
 * Declares the provider that holds its ids in one map, filled with defaults at construction and
 * changed by TryApply.
 */
#pragma once

#include <map>

#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Ads::Mediation {

using UnitIdsContainer = std::map<std::pair<AdUnit, AdElementType>, std::string>;

class NeftaUnitIdsProvider : public IUnitsIdsProvider {
public:
    NeftaUnitIdsProvider(const AdNetworksSettings& settings, const std::string& platform, Logging::ILogger& logger);

    bool TryApply(const AdsUnitIdsConfig& config) override;
    std::string GetUnitId(AdUnit unit, AdElementType type) const override;

protected:
    UnitIdsContainer m_ids;

private:
    /* Held by reference like the logger, so both must outlive the provider, since TryApply reads
       them again. */
    const AdNetworksSettings& m_settings;
    const std::string m_platform;
    Logging::ILogger& m_logger;
};

}
