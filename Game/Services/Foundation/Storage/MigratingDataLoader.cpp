#include "Game/Services/Foundation/Storage/MigratingDataLoader.h"

#include <filesystem>

namespace Game::Services::Storage {

RECORD_MEMBERS(MigrationVersion, "Game.Services.DataMigration.Abstractions.MigrationVersion", current)

static constexpr int32_t CurrentVersion = 1;

// A disk error does not mean that the record is damaged, so loading fails and no file is changed.
static void ThrowDiskError(const std::exception_ptr& error) {
    if (!error) return;
    try {
        std::rethrow_exception(error);
    } catch (const std::filesystem::filesystem_error&) {
        throw;
    } catch (const std::exception&) {
    }
}

void RecordMigration::Report(std::string_view what, const std::string& value) const {
    m_crashNotes.setCustomKey(m_settings.reportName + std::string(what), value);
}

Engine::Task<> RecordMigration::Load(const Engine::RecordType& type, void* record,
                                     std::function<Engine::Task<bool>()> loadFormer) {
    const auto marker = co_await m_storage.ReadAsync<MigrationVersion>(m_settings.versionKey, FormatType::Json);
    ThrowDiskError(marker.exception);
    const int32_t version = marker.data.value_or(MigrationVersion{}).current;
    Report("_migration_version", std::to_string(version));

    // The version is in a separate file, which can get lost. So a readable record is used, no matter which version was
    // found.
    if (co_await LoadCurrent(type, record)) {
        Report("_migration_status", "not_needed");
        if (version == CurrentVersion) co_return;
        m_logger.Warning("The version marker of the {0} was lost and is written again.", m_settings.name);
        co_await WriteVersion();
        co_return;
    }
    if (version == CurrentVersion) {
        Report("_migration_status", "failed");
        m_logger.Warning("Current {0} load failed, falling back to migration", m_settings.name);
        m_crashNotes.log("Current load failed, falling back to migration");
    }
    co_await LoadFormer(type, record, std::move(loadFormer));
    const auto written = co_await m_storage.Write(m_settings.storageKey, FormatType::EncryptedJson, type, record, {});
    if (written.isSuccess) co_await WriteVersion();
}

Engine::Task<bool> RecordMigration::LoadCurrent(const Engine::RecordType& type, void* record) {
    while (true) {
        const auto read =
            co_await m_storage.Read(m_settings.storageKey, FormatType::EncryptedJson, type, record, {}, LoadOptions::None);
        if (read.isSuccess) co_return true;
        ThrowDiskError(read.exception);
        // The failed read may have filled some members.
        type.reset(record);
        const auto restored = co_await m_storage.RestoreAsync(m_settings.storageKey);
        ThrowDiskError(restored.exception);
        if (!restored.data) co_return false;
    }
}

Engine::Task<> RecordMigration::LoadFormer(const Engine::RecordType& type, void* record,
                                           std::function<Engine::Task<bool>()> loadFormer) {
    const std::string& name = m_settings.name;
    try {
        if (co_await loadFormer()) {
            Report("_migration_status", "success");
            m_logger.Information("Successfully migrated {0} from V1_13_0 to Current.", name);
        } else {
            Report("_migration_status", "not_needed");
            m_logger.Information("No legacy {0} found, falling back to empty {0}.", name);
        }
        co_return;
    } catch (const std::filesystem::filesystem_error&) {
        throw;  // The old record may be readable at the next start, so nothing is written.
    } catch (const MigrationException& error) {
        m_logger.Error(error, "MigrationException while migrating {0} from V1_13_0 to Current. Falling back to empty {0}.",
                       name);
    } catch (const std::exception& error) {
        m_logger.Error(error, "Exception while loading legacy {0} for migration. Falling back to empty {0}.", name);
    }
    Report("_migration_status", "failed");
    type.reset(record);
}

Engine::Task<> RecordMigration::WriteVersion() {
    co_await m_storage.WriteAsync(m_settings.versionKey, MigrationVersion{CurrentVersion}, FormatType::Json);
}

}
