#pragma once

#include <gtest/gtest.h>

#include "Engine/Frame/Worker.h"
#include "Game/Services/Storage/FileStorage.h"
#include "Modules/FileStorage/FileStorageService.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Storage {

// The game's storage over a folder of its own.
class StorageFixture : public testing::Test {
protected:
    static Engine::Crypto::KeySetting Key() {
        Engine::Crypto::KeySetting key{.a = std::vector<uint8_t>(32, 1), .b = std::vector<uint8_t>(32, 2), .encryptionLabel = "enc", .macLabel = "mac"};
        for (uint8_t i = 0; i < 32; ++i) key.m.push_back(i);
        return key;
    }

    // Lets the disk work until the task is done.
    template <class T>
    T Wait(Engine::Task<T> task) {
        worker.Finish();
        return task.Take();
    }

    Engine::TemporaryFolder folder;
    Velmora::Logging::LogRecorder log;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[this](std::exception_ptr error) { log.Error(error, "nobody caught"); }};
    Engine::Frame frame{clock, errors};
    Engine::Worker worker{frame};
    Velmora::FileStorage::FileStorageService files{worker};
    Engine::Crypto::JsonAesCbcHmacCrypto crypto{Key()};
    FileStorage storage{folder.Path(), files, log, crypto};
};

}
