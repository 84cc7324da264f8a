#include "Game/Services/Foundation/Saves/UserDataLoader.h"

#include "Game/Services/Foundation/Saves/Former/OldestUserData.h"
#include "Game/Services/Foundation/Saves/Former/UserData_1_13_0.h"
#include "Game/Services/Foundation/Storage/FormerRecord.h"

namespace Game::Services::Saves {

using Engine::StoredTime;
using Storage::FormatType;
using Storage::LoadOptions;

static constexpr const char* FormerKey = "playerSaveData";

UserDataLoader::UserDataLoader(Storage::IStorageService& storage, const Engine::Clock& clock,
                               Velmora::Logging::ILogger& logger, Storage::CrashNotes crashNotes,
                               FindListeners findListeners)
    : MigratingDataLoader(Storage::RecordMigration(
          {.storageKey = StorageKey, .versionKey = "migrationVersion", .name = "user data", .reportName = "user_data"},
          storage, logger, std::move(crashNotes))),
      m_storage(storage), m_clock(clock), m_logger(logger), m_findListeners(std::move(findListeners)) {}

Engine::Task<std::optional<UserData>> UserDataLoader::LoadFormer() {
    std::optional<UserData> former;
    std::exception_ptr unreadable;
    try {
        former = co_await FindFormer();
    } catch (const std::filesystem::filesystem_error&) {
        throw;
    } catch (const std::exception&) {
        unreadable = std::current_exception();
    }
    if (former) co_return former;
    if (m_findListeners) {
        for (INewGameListener* listener : m_findListeners()) co_await listener->OnNewGameAsync();
    }
    if (unreadable) std::rethrow_exception(unreadable);
    co_return std::nullopt;
}

Engine::Task<std::optional<UserData>> UserDataLoader::FindFormer() {
    std::exception_ptr error;
    try {
        if (const auto former = co_await Storage::LoadFormerRecord<_1_13_0::UserData>(m_storage, FormerKey)) {
            co_return _1_13_0::ToCurrent(*former);
        }
    } catch (const std::filesystem::filesystem_error&) {
        throw;
    } catch (const std::exception&) {
        // The file may have one of the two older formats.
        error = std::current_exception();
    }
    const auto from0162 =
        co_await m_storage.ReadAsync<_0_1_62::UserData>(FormerKey, FormatType::MemoryPack, {}, LoadOptions::NoHeader);
    if (from0162.data) co_return _0_1_62::ToCurrent(*from0162.data);
    const auto from0172 =
        co_await m_storage.ReadAsync<_0_1_72::UserData>(FormerKey, FormatType::MemoryPack, {}, LoadOptions::NoHeader);
    if (from0172.data) co_return _0_1_72::ToCurrent(*from0172.data);

    if (!error) error = from0172.exception;
    if (error) std::rethrow_exception(error);
    co_return std::nullopt;
}

void UserDataLoader::Repair(UserData& data) {
    for (const std::string& part : Saves::Repair(data)) {
        m_logger.Error("Part '{0}' of the save was damaged and has been reset", part);
    }
    // A new player has no `resetDate` yet, and neither do some saves of older versions.
    const auto now = StoredTime::Unspecified(Engine::ToLocal(m_clock.UtcNow()));
    for (StoredTime* day : {&data.adsLimitationState.resetDate, &data.payerRvLimitData.resetDate}) {
        if (day->IsNever()) *day = now;
    }
}

}
