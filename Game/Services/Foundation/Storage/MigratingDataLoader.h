#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Storage {

// Lies beside a record and says in which version it is kept: 1 is the current one.
struct MigrationVersion {
    int32_t current = 0;
    RECORD(MigrationVersion);
};

// An earlier record that cannot be turned into a current one.
class MigrationException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct MigrationSettings {
    std::string storageKey;
    std::string versionKey;
    std::string name;        // as messages call the record: "user data"
    std::string reportName;  // as crash reports call it: "user_data"
};

// How crash reports learn what happened to a record. Where nobody reads their lines, a function that takes the keys is enough.
struct CrashNotes {
    using SetCustomKey = std::function<void(const std::string& key, const std::string& value)>;

    template <std::convertible_to<SetCustomKey> Function>
    CrashNotes(
        Function setKey, std::function<void(const char* line)> addLine = [](const char*) {})
        : setCustomKey(std::move(setKey)), log(std::move(addLine)) {}

    SetCustomKey setCustomKey;
    std::function<void(const char* line)> log;
};

// Finds the record to go on with. See MigratingDataLoader.
class RecordMigration {
public:
    RecordMigration(MigrationSettings settings, IStorageService& storage, Velmora::Logging::ILogger& logger,
                    CrashNotes crashNotes)
        : m_settings(std::move(settings)), m_storage(storage), m_logger(logger), m_crashNotes(std::move(crashNotes)) {}

    // `loadFormer` fills `record` from an earlier version, or says that there is none.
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

// Loads the record of a data service: the current one if there is any that can be read, or else one that an earlier version
// of the game kept, or else a new one. Nothing that can be read is ever replaced, and what cannot is kept aside. If the
// disk refuses the record, the load throws a std::filesystem::filesystem_error and leaves everything as it is. If the next
// start fails as well, the record counts as damaged.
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
    // The record of an earlier version in its current form, or none. A MigrationException when that cannot be done.
    virtual Engine::Task<std::optional<T>> LoadFormer() = 0;

    // Puts right what a record from outside may lack, wherever it came from.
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
