#pragma once

#include "Game/Services/Foundation/Storage/IStorageService.h"

namespace Game::Gallery::inline StandIns {

// Saves and loads nothing, so each WindowStage starts with an empty save.
class StorageStandIn : public Services::Storage::IStorageService {
    using Result = Services::Storage::StorageResult<bool>;
    using Pending = Services::Storage::IPendingWrite;
    using FormatType = Services::Storage::FormatType;

    struct Nothing : Pending {
        Result Confirm() override { return Result::Success(true); }
        Result Discard() override { return Result::Success(true); }
    };

    Engine::Task<Result> DeleteAsync(std::string, Engine::CancellationToken) override { co_return Result::Success(true); }
    Engine::Task<Result> RestoreAsync(std::string) override { co_return Result::Success(false); }
    Engine::Task<Result> Read(std::string, FormatType, const Engine::RecordType&, void*, Engine::CancellationToken,
                              Services::Storage::LoadOptions) override {
        co_return Result::Failure();
    }
    Engine::Task<Result> Write(std::string, FormatType, const Engine::RecordType&, const void*,
                               Engine::CancellationToken) override {
        co_return Result::Success(true);
    }
    Engine::Task<Result> WriteTogether(std::vector<Services::Storage::RecordToWrite>) override {
        co_return Result::Success(true);
    }
    Engine::Task<Services::Storage::StorageResult<std::unique_ptr<Pending>>> WriteDeferred(
        std::string, FormatType, const Engine::RecordType&, const void*, Engine::CancellationToken) override {
        co_return Services::Storage::StorageResult<std::unique_ptr<Pending>>::Success(std::make_unique<Nothing>());
    }
};

}
