#pragma once

#include <map>
#include <memory>

#include "Game/Services/Foundation/Configuration/Sections/Meta.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Town/Rules/MetaBalance.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Town {

inline constexpr std::string_view LogTag = "[Meta]";

// Tells where the scene of a region comes from: a downloaded feature asset, or the files that are shipped with the
// game.
enum class RegionAssetType : int32_t { FeatureAsset, Addressable };
ENUM_NAMES(RegionAssetType, FeatureAsset, Addressable)

struct RegionAssetConfig {
    // Throws std::invalid_argument if a key is empty.
    RegionAssetConfig(std::string sceneAssetKey, std::string backgroundAssetKey, std::string progressAssetKey,
                      RegionAssetType assetType);

    std::string sceneAssetKey;
    std::string backgroundAssetKey;
    std::string progressAssetKey;
    RegionAssetType assetType;
};

struct MetaRegionConfigBundle {
    RegionBalance balance;
    RegionAssetConfig assets;
};

class IMetaRegionConfigSource {
public:
    virtual ~IMetaRegionConfigSource() = default;
    virtual int32_t UnlockLevel() const = 0;
    // Throws an exception if the configuration is incomplete or contradicts itself.
    virtual std::vector<MetaRegionConfigBundle> GetRegions() const = 0;
};

class RemoteMetaRegionConfigSource : public IMetaRegionConfigSource {
public:
    RemoteMetaRegionConfigSource(const Services::Configuration::MetaRegionCatalogConfig& catalog,
                                 const Services::Configuration::MetaRegionBalanceConfigTable& balance)
        : m_catalog(catalog), m_balance(balance) {}
    int32_t UnlockLevel() const override { return m_catalog.unlockLevel; }
    std::vector<MetaRegionConfigBundle> GetRegions() const override;

private:
    const Services::Configuration::MetaRegionCatalogConfig& m_catalog;
    const Services::Configuration::MetaRegionBalanceConfigTable& m_balance;
};

class DebugMetaRegionConfigSource : public IMetaRegionConfigSource {
public:
    int32_t UnlockLevel() const override { return 1; }
    std::vector<MetaRegionConfigBundle> GetRegions() const override;
};

// Regions that the player has entered come from the save, so that their prices and rewards no longer change.
class FrozenRegionBalanceRepository {
public:
    FrozenRegionBalanceRepository(Services::Saves::UserDataService& userData, Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_logger(logger) {}

    // In the order in which the player has entered them.
    const std::vector<MetaRegionConfigBundle>& Regions();
    const MetaRegionConfigBundle* TryGet(std::string_view regionId);
    // The change is written with the next save.
    void FreezeIfAbsent(const RegionBalance& balance, const RegionAssetConfig& assets);
    void Clear();

private:
    Services::Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
    std::optional<std::vector<MetaRegionConfigBundle>> m_regions;  // empty until they are loaded
};

// All regions: those in the save, then the configured ones that the player has not entered. They are loaded once. Later
// changes of the configuration apply after the next start.
class MetaConfigStore {
public:
    MetaConfigStore(const IMetaRegionConfigSource& source, FrozenRegionBalanceRepository& frozen)
        : m_source(source), m_frozen(frozen) {}
    const MetaBalance& Balance();
    const RegionAssetConfig* FindAssets(std::string_view regionId);

private:
    const IMetaRegionConfigSource& m_source;
    FrozenRegionBalanceRepository& m_frozen;
    std::optional<MetaBalance> m_balance;
    std::map<std::string, RegionAssetConfig, std::less<>> m_assets;
};

class MetaRegionBalanceFreezer {
public:
    MetaRegionBalanceFreezer(MetaConfigStore& regions, FrozenRegionBalanceRepository& frozen,
                             Velmora::Logging::ILogger& logger)
        : m_regions(regions), m_frozen(frozen), m_logger(logger) {}
    void Freeze(std::string_view regionId);

private:
    MetaConfigStore& m_regions;
    FrozenRegionBalanceRepository& m_frozen;
    Velmora::Logging::ILogger& m_logger;
};

}
