#pragma once

#include <map>
#include <memory>

#include "Game/Services/Foundation/Configuration/Sections/Meta.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Town/Rules/MetaBalance.h"
#include "Modules/Logging/ILogger.h"

// Where the regions come from: configuration, and for those that the player has entered the save, so that nothing that they
// have paid for or are saving for changes any more.
namespace Game::Town {

inline constexpr std::string_view LogTag = "[Meta]";

// Where the scene of a region is found.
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
    // Throws std::runtime_error if they don't fit together.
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

// Two small regions that never change, for development.
class DebugMetaRegionConfigSource : public IMetaRegionConfigSource {
public:
    int32_t UnlockLevel() const override { return 1; }
    std::vector<MetaRegionConfigBundle> GetRegions() const override;
};

// The regions that the player has entered, as they were then. They are kept in the save.
class FrozenRegionBalanceRepository {
public:
    FrozenRegionBalanceRepository(Services::Saves::UserDataService& userData, Velmora::Logging::ILogger& logger)
        : m_userData(userData), m_logger(logger) {}

    // In the order in which they were entered.
    const std::vector<MetaRegionConfigBundle>& Regions();
    const MetaRegionConfigBundle* TryGet(std::string_view regionId);
    // The first one counts for good. It is written with the next save.
    void FreezeIfAbsent(const RegionBalance& balance, const RegionAssetConfig& assets);
    void Clear();

private:
    Services::Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
    std::optional<std::vector<MetaRegionConfigBundle>> m_regions;  // once they are read
};

// All regions: those in the save, then the configured ones that the player has not entered. They are read once. Later changes
// of the configuration count from the next start.
class MetaConfigStore {
public:
    MetaConfigStore(const IMetaRegionConfigSource& source, FrozenRegionBalanceRepository& frozen)
        : m_source(source), m_frozen(frozen) {}
    const MetaBalance& Balance();
    // Null if there is no such region.
    const RegionAssetConfig* FindAssets(std::string_view regionId);

private:
    const IMetaRegionConfigSource& m_source;
    FrozenRegionBalanceRepository& m_frozen;
    std::optional<MetaBalance> m_balance;
    std::map<std::string, RegionAssetConfig, std::less<>> m_assets;
};

// Keeps a region in the save as it is configured now.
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
