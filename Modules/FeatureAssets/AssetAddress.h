#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace Velmora::FeatureAssets {

// The address of a downloadable feature, of one of its variants, or of an asset in a variant. Unused parts are empty.
// Upper and lower case are treated as equal.
class AssetAddress {
public:
    explicit AssetAddress(std::string_view featureName, std::string_view variantName = {}, std::string_view fieldName = {});

    // Reads "Feature-Variant". Throws std::invalid_argument if the text has another form.
    static AssetAddress Parse(std::string_view text);

    const std::string& FeatureName() const { return m_featureName; }
    const std::string& VariantName() const { return m_variantName; }
    const std::string& FieldName() const { return m_fieldName; }

    AssetAddress ToAsset(std::string_view fieldName) const { return AssetAddress(m_featureName, m_variantName, fieldName); }

    // "feature-variant-field", without the unused parts.
    std::string ToString() const;

    auto operator<=>(const AssetAddress&) const = default;

private:
    std::string m_featureName;
    std::string m_variantName;
    std::string m_fieldName;
};

}
