#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Localization {

// How far the letters of a language have come that are not shipped with the game.
class ILocalizationFontDownloadProgress {
public:
    virtual ~ILocalizationFontDownloadProgress() = default;
    virtual bool IsDownloading() const = 0;
    virtual float Value() const = 0;  // from 0 to 1
    // Ends with the download, and says whether it went well.
    virtual Engine::Task<bool> DownloadTask() const = 0;
};

}
