#pragma once

#include <span>
#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"

namespace Game::LiveOps::PuzzleEvent {

// One thing in a picture, by its middle. Pictures are 816 wide and high, counted from the lower left corner.
struct PuzzleEventPictureThing {
    std::string sprite;
    float x = 0;
    float y = 0;
    float size = 0;
    float turn = 0;  // degrees
    bool isMirrored = false;
    RECORD(PuzzleEventPictureThing);
};

// A picture that the player puts together: things before a ground.
struct PuzzleEventPicture {
    std::string name;
    std::string ground;
    std::vector<PuzzleEventPictureThing> things;
    RECORD(PuzzleEventPicture);
};

struct PuzzleEventGalleryStorage {
    std::vector<PuzzleEventPicture> galleryImages;
    RECORD(PuzzleEventGalleryStorage);

    // An empty one if there is none of that name, in letters of any size.
    PuzzleEventPicture GetSpriteByName(std::string_view name) const;
};

// What a run of the event downloads.
struct PuzzleEventDynamicAsset {
    PuzzleEventGalleryStorage galleryStorage;
    RECORD(PuzzleEventDynamicAsset);
};

// The pictures for a run that begins on that day: those meant for it, or else the ones after the last.
const Services::Configuration::PuzzleEventDynamicAssetConfig* SelectDynamicAssetConfig(
    std::span<const Services::Configuration::PuzzleEventDynamicAssetConfig> variants, Engine::LocalTime start,
    std::string_view lastVariant);

}
