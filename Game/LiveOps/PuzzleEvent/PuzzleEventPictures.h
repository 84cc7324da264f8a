#pragma once

#include <span>
#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"

namespace Game::LiveOps::PuzzleEvent {

// An object in a picture. `x` and `y` are its centre, from the lower left corner. Pictures have a size of 816 x 816.
struct PuzzleEventPictureThing {
    std::string sprite;
    float x = 0;
    float y = 0;
    float size = 0;
    float turn = 0;  // rotation in degrees
    bool isMirrored = false;
    RECORD(PuzzleEventPictureThing);
};

struct PuzzleEventPicture {
    std::string name;
    std::string ground;
    std::vector<PuzzleEventPictureThing> things;
    RECORD(PuzzleEventPicture);
};

struct PuzzleEventGalleryStorage {
    std::vector<PuzzleEventPicture> galleryImages;
    RECORD(PuzzleEventGalleryStorage);

    // `name` is not case-sensitive. Returns an empty picture if there is none with this name.
    PuzzleEventPicture GetSpriteByName(std::string_view name) const;
};

// The data that is downloaded for each run of the event.
struct PuzzleEventDynamicAsset {
    PuzzleEventGalleryStorage galleryStorage;
    RECORD(PuzzleEventDynamicAsset);
};

// Selects the pictures for a run of the event that begins at `start`. Returns the entry with the same date. If there is
// none, returns the entry after `lastVariant`, or the first entry if no entry follows. Null if the list is empty.
const Services::Configuration::PuzzleEventDynamicAssetConfig* SelectDynamicAssetConfig(
    std::span<const Services::Configuration::PuzzleEventDynamicAssetConfig> variants, Engine::LocalTime start,
    std::string_view lastVariant);

}
