#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Storage {

// Tells the format of another record: `current` is 1 if that record is saved in the newest format.
struct MigrationVersion {
    int32_t current = 0;
    RECORD(MigrationVersion);
};

class MigrationException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct MigrationSettings {
    std::string storageKey;
    std::string versionKey;
    std::string name;        // in log lines: "user data"
    std::string reportName;  // in crash reports: "user_data"
};

// Adds the results of loading a record to crash reports, as keys with values and as lines of text.
struct CrashNotes {
    using SetCustomKey = std::function<void(const std::string& key, const std::string& value)>;

    template <std::convertible_to<SetCustomKey> Function>
    CrashNotes(
        Function setKey, std::function<void(const char* line)> addLine = [](const char*) {})
        : setCustomKey(std::move(setKey)), log(std::move(addLine)) {}

    SetCustomKey setCustomKey;
    std::function<void(const char* line)> log;
};

// The part of MigratingDataLoader that does not depend on the type of the record.
class RecordMigration {
public:
    RecordMigration(MigrationSettings settings, IStorageService& storage, Velmora::Logging::ILogger& logger,
                    CrashNotes crashNotes)
        : m_settings(std::move(settings)), m_storage(storage), m_logger(logger), m_crashNotes(std::move(crashNotes)) {}

    // `loadFormer` fills `record` from a save in an older format. It returns false if there is no such save.
    Engine::Task<> Load(const Engine::RecordType& type, void* record, std::function<Engine::Task<bool>()> loadFormer);

private:
    Engine::Task<bool> LoadCurrent(const Engine::RecordType& type, void* record);
    Engine::Task<> LoadFormer(const Engine::RecordType& type, void* record, std::function<Engine::Task<bool>()> loadFormer);
    Engine::Task<> WriteVersion();
    void Report(std::string_view what, const std::string& value) const;

    MigrationSettings m_settings;
    IStorageService& m_storage;
    Velmora::Logging::ILogger& m_logger;
    CrashNotes m_crashNotes;
};

// Loads the record of a data service: the current one, or one that an older version of the game has saved, or a new
// one. A readable record is never overwritten. A damaged one is kept under another name.
//
// If the disk fails to read the record, LoadAsync throws a std::filesystem::filesystem_error and changes nothing. If
// the disk fails again at the next start, the record counts as damaged.
template <class T>
class MigratingDataLoader : public IDataLoader<T> {
public:
    explicit MigratingDataLoader(RecordMigration migration) : m_migration(std::move(migration)) {}

    Engine::Task<T> LoadAsync() override {
        T record;
        co_await m_migration.Load(Engine::DescribeRecord<T>(), &record, [this, &record] { return FillFromFormer(record); });
        Repair(record);
        co_return record;
    }

protected:
    // Loads a record of an older version and converts it. Returns nullopt if there is none. Throws if it cannot be read
    // or converted.
    virtual Engine::Task<std::optional<T>> LoadFormer() = 0;

    // Corrects values that are missing or invalid, in old and new records.
    virtual void Repair(T& record) { (void)record; }

private:
    Engine::Task<bool> FillFromFormer(T& record) {
        auto former = co_await LoadFormer();
        if (former) record = std::move(*former);
        co_return former.has_value();
    }

    RecordMigration m_migration;
};

}
