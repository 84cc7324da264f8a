#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps::inline Offers {

// The packs of an offer that come one after another, as the configuration lists them. Each has several contents, of which one
// fits the player. An offer says which list it is and what makes a pack valid; others are passed over.
template <class TypeConfig>
class OfferTypes : protected FeaturePart {
public:
    virtual ~OfferTypes() = default;

    // Null if there is no valid one in this place.
    const TypeConfig* GetOfferTypeConfig(int32_t index) const {
        const bool exists = index >= 0 && index < std::ssize(Types());
        return exists && IsValid(Types()[static_cast<size_t>(index)]) ? &Types()[static_cast<size_t>(index)] : nullptr;
    }
    // The next valid place, or -1. The first one follows -1.
    virtual int32_t GetNextAvailableOfferTypeIndex(int32_t current) const {
        return FindValid(current + 1, static_cast<int32_t>(Types().size()));
    }
    // The content that fits the player, or nothing.
    std::string GetValidContentIdFor(int32_t index) const {
        const auto* type = GetOfferTypeConfig(index);
        const auto* content = type ? SelectBestContent(type->contents) : nullptr;
        return content ? content->contentId : std::string();
    }
    // In any of the packs.
    bool HasContentWithId(std::string_view contentId) const { return GetContentById(contentId) != nullptr; }

protected:
    using FeaturePart::FeaturePart;

    virtual const std::vector<TypeConfig>& Types() const = 0;
    virtual bool IsValid(const TypeConfig& type) const = 0;

    // The first valid place from `from` on and before `end`, or -1.
    int32_t FindValid(int32_t from, int32_t end) const {
        for (int32_t i = std::max(from, 0); i < end; ++i) {
            if (GetOfferTypeConfig(i)) return i;
        }
        return -1;
    }

    // Null if there is none. Ids may differ in small and capital letters.
    static const Configuration::PackContentItemWithCondition* GetContentById(const TypeConfig& type,
                                                                             std::string_view contentId) {
        for (const auto& content : type.contents) {
            if (!contentId.empty() && Services::Texts::EqualIgnoringCase(content.contentId, contentId)) return &content;
        }
        return nullptr;
    }
    const Configuration::PackContentItemWithCondition* GetContentById(std::string_view contentId) const {
        for (const TypeConfig& type : Types()) {
            if (const auto* content = GetContentById(type, contentId)) return content;
        }
        return nullptr;
    }
};

}
