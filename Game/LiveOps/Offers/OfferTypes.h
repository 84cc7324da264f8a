#pragma once

#include "Game/LiveOps/Offers/OfferContents.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps::inline Offers {

// The packs of an offer that sells one pack after another, in the order of the configuration.
template <class TypeConfig>
class OfferTypes : public OfferContents {
public:
    // Null if there is no valid pack with this index.
    const TypeConfig* GetOfferTypeConfig(int32_t index) const {
        const bool exists = index >= 0 && index < std::ssize(Types());
        return exists && IsValid(Types()[static_cast<size_t>(index)]) ? &Types()[static_cast<size_t>(index)] : nullptr;
    }
    // The index of the next valid pack, or -1. Pass -1 to get the first one.
    virtual int32_t GetNextAvailableOfferTypeIndex(int32_t current) const {
        return FindValid(current + 1, static_cast<int32_t>(Types().size()));
    }
    // The id of the content that fits the player. Empty if there is none.
    std::string GetValidContentIdFor(int32_t index) const {
        const auto* type = GetOfferTypeConfig(index);
        const auto* content = type ? SelectBestContent(type->contents) : nullptr;
        return content ? content->contentId : std::string();
    }
    bool HasContentWithId(std::string_view contentId) const { return GetContentById(contentId) != nullptr; }

protected:
    using OfferContents::OfferContents;

    virtual const std::vector<TypeConfig>& Types() const = 0;
    virtual bool IsValid(const TypeConfig& type) const = 0;

    int32_t FindValid(int32_t from, int32_t end) const {
        for (int32_t i = std::max(from, 0); i < end; ++i) {
            if (GetOfferTypeConfig(i)) return i;
        }
        return -1;
    }

    const Configuration::PackContentItemWithCondition* GetContentById(std::string_view contentId) const {
        for (const TypeConfig& type : Types()) {
            if (const auto* content = FindContent(type.contents, contentId)) return content;
        }
        return nullptr;
    }
};

}
