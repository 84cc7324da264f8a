#pragma once

#include <map>
#include <optional>

#include "Modules/FeatureAssets/AssetAddress.h"
#include "Modules/FeatureAssets/FeatureType.h"

namespace Velmora::FeatureAssets {

struct FeatureAssetCatalogEntry {
    std::string feature;
    std::string variant;
    std::string key;

    bool operator==(const FeatureAssetCatalogEntry&) const = default;
    std::string ToString() const { return feature + "-" + variant + "-" + key; }
};

// Each variant of a downloadable feature is a bundle on the server. The backend finds the bundle by a key. This catalog
// contains the key of each variant.
class FeatureAssetCatalog {
public:
    bool TryRegister(const FeatureAssetCatalogEntry& entry) {
        return m_entries.try_emplace(AssetAddress(entry.feature, entry.variant), entry.key).second;
    }
    void Register(const FeatureAssetCatalogEntry& entry) {
        m_entries.insert_or_assign(AssetAddress(entry.feature, entry.variant), entry.key);
    }

    template <class T>
    bool TryRegister(const std::string& variant, const std::string& key) {
        return TryRegister({std::string(FeatureTypeOf<T>.name), variant, key});
    }
    template <class T>
    void Register(const std::string& variant, const std::string& key) {
        Register({std::string(FeatureTypeOf<T>.name), variant, key});
    }

    std::optional<std::string> FindKey(const AssetAddress& variant) const {
        const auto found = m_entries.find(variant);
        return found == m_entries.end() ? std::nullopt : std::optional(found->second);
    }

private:
    std::map<AssetAddress, std::string> m_entries;
};

}
