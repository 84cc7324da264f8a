#pragma once

#include <optional>

#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TaskSource.h"

namespace Game::Services::Localization {

class ILocalizationFontDownloadProgress {
public:
    virtual ~ILocalizationFontDownloadProgress() = default;
    virtual bool IsDownloading() const = 0;
    virtual float Value() const = 0;  // from 0 to 1
    // Waits for the end of the download and returns whether it succeeded. Returns true if there was no download. The
    // token cancels only the wait, not the download.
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

    // Call this when a new download starts, and set its result on the returned source. Tasks that still wait for an
    // earlier download get the result false.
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
