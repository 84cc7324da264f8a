#pragma once

#include <optional>

#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TaskSource.h"

namespace Game::Services::Localization {

// How far the letters of a language have come that are not shipped with the game.
class ILocalizationFontDownloadProgress {
public:
    virtual ~ILocalizationFontDownloadProgress() = default;
    virtual bool IsDownloading() const = 0;
    virtual float Value() const = 0;  // from 0 to 1
    // Ends with the download, and says whether it went well. True if there was none. The token ends the wait only.
    virtual Engine::Task<bool> DownloadTask(Engine::CancellationToken token = {}) const = 0;
};

class LocalizationFontDownloadProgress : public ILocalizationFontDownloadProgress {
public:
    bool IsDownloading() const override { return m_ended && !m_ended->IsDone(); }
    float Value() const override { return m_value; }
    Engine::Task<bool> DownloadTask(Engine::CancellationToken token = {}) const override {
        if (!m_ended) co_return true;
        const Engine::TaskSource<bool> ended = *m_ended;
        co_return co_await ended.Wait(std::move(token));
    }

    // Whoever waited for the download before this one is told that it came to nothing. The answer is to be given to the
    // source that this returns.
    Engine::TaskSource<bool> StartDownload() {
        auto before = std::exchange(m_ended, Engine::TaskSource<bool>());
        auto ended = *m_ended;
        m_value = 0;
        if (before) before->SetValue(false);
        return ended;
    }
    void Report(float fraction) { m_value = fraction; }

private:
    std::optional<Engine::TaskSource<bool>> m_ended;
    float m_value = 0;
};

}
