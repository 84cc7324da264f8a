#include "Game/LiveOps/PuzzleEvent/PuzzleEventPictures.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Modules/Utils/TimeText.h"

namespace Game::LiveOps::PuzzleEvent {

using Services::Configuration::PuzzleEventDynamicAssetConfig;

RECORD_MEMBERS(PuzzleEventPictureThing, "Game.LiveOps.PuzzleEvent.PuzzleEventPictureThing", sprite, x, y, size, turn,
               isMirrored)
RECORD_MEMBERS(PuzzleEventPicture, "Game.LiveOps.PuzzleEvent.PuzzleEventPicture", name, ground, things)
RECORD_MEMBERS(PuzzleEventGalleryStorage, "Game.LiveOps.PuzzleEvent.PuzzleEventGalleryStorage", galleryImages)
RECORD_MEMBERS(PuzzleEventDynamicAsset, "Game.LiveOps.PuzzleEvent.PuzzleEventDynamicAsset", galleryStorage)

PuzzleEventPicture PuzzleEventGalleryStorage::GetSpriteByName(std::string_view name) const {
    const auto found = std::ranges::find_if(
        galleryImages, [&](const auto& picture) { return Services::Texts::EqualIgnoringCase(picture.name, name); });
    return found == galleryImages.end() ? PuzzleEventPicture() : *found;
}

const PuzzleEventDynamicAssetConfig* SelectDynamicAssetConfig(std::span<const PuzzleEventDynamicAssetConfig> variants,
                                                              Engine::LocalTime start, std::string_view lastVariant) {
    if (variants.empty()) return nullptr;
    const auto meant =
        std::ranges::find(variants, Velmora::Utils::WriteTime(start, "%m.%d.%Y"), &PuzzleEventDynamicAssetConfig::date);
    if (meant != variants.end()) return &*meant;
    const auto last = std::ranges::find(variants, lastVariant, &PuzzleEventDynamicAssetConfig::variant);
    return last == variants.end() || last + 1 == variants.end() ? &variants.front() : &*(last + 1);
}

}
