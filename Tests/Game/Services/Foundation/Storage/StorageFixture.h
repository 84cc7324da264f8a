#pragma once

#include <gtest/gtest.h>

#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/FileStorage.h"
#include "Modules/FileStorage/FileStorageService.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Storage {

struct StorageParts {
    explicit StorageParts(const std::filesystem::path& dataFolder) : storage(dataFolder, files, log, crypto) {}

    static Engine::Crypto::KeySetting Key() {
        Engine::Crypto::KeySetting key{.encryptionLabel = "enc", .macLabel = "mac"};
        key.a = key.b = std::vector<uint8_t>(32, 1);
        for (uint8_t i = 0; i < 32; ++i) key.m.push_back(i);
        return key;
    }

    template <class T>
    T Wait(Engine::Task<T> task) {
        worker.Finish();
        return task.Take();
    }

    Velmora::Logging::LogRecorder log;
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[this](std::exception_ptr error) { log.Error(error, "not caught"); }};
    Engine::Frame frame{clock, errors};
    Engine::Worker worker{frame};
    Velmora::FileStorage::FileStorageService files{worker};
    Engine::Crypto::JsonAesCbcHmacCrypto crypto{Key()};
    FileStorage storage;
};

// A base class of its own, because the folder must exist before StorageParts is constructed.
struct OwnFolder {
    Engine::TemporaryFolder folder;
};

struct StorageFixture : testing::Test, OwnFolder, StorageParts {
    StorageFixture() : StorageParts(folder.Path()) {}
};

}
