/*
 * Builds addresses from parts and converts them from and to text. All parts pass through
 * InSmallLetters in the constructor, so the default comparison in the header can ignore case.
 */
#include "Modules/FeatureAssets/AssetAddress.h"

#include <algorithm>
#include <stdexcept>

namespace Velmora::FeatureAssets {

static std::string InSmallLetters(std::string_view text) {
    std::string small(text);
    std::ranges::transform(small, small.begin(), [](char letter) {
        // Changes only A to Z, so the result does not depend on the locale and the bytes of UTF-8
        // letters stay as they are.
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
    });
    return small;
}

AssetAddress::AssetAddress(std::string_view featureName, std::string_view variantName, std::string_view fieldName)
    : m_featureName(InSmallLetters(featureName)), m_variantName(InSmallLetters(variantName)),
      m_fieldName(InSmallLetters(fieldName)) {}

AssetAddress AssetAddress::Parse(std::string_view text) {
    if (text.find_first_not_of(' ') == std::string_view::npos) {
        throw std::invalid_argument("Address cannot be null or empty.");
    }
    const size_t line = text.find('-');
    // Rejects "-a", "a-" and "a", because both parts must have at least one character.
    if (line == 0 || line == std::string_view::npos || line + 1 == text.size()) {
        throw std::invalid_argument("Invalid VariantAddress format. Expected format: 'FeatureName-Variant'.");
    }
    // Only the first dash separates: "Shop-Summer-Red" gives the feature "shop" and the variant
    // "summer-red".
    return AssetAddress(text.substr(0, line), text.substr(line + 1));
}

std::string AssetAddress::ToString() const {
    std::string text = m_featureName;
    for (const std::string& part : {m_variantName, m_fieldName}) {
        if (!part.empty()) text += "-" + part;
    }
    return text;
}

}
