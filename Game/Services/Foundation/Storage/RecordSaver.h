#pragma once

#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/AsyncDebounceQueue.h"
#include "Engine/Tasks/AsyncSemaphore.h"
#include "Game/Services/Foundation/Storage/IStorageService.h"

namespace Game::Services::Storage {

enum class SaveOption : int32_t { Immediately, Debounce };

// Saves a record that is changed in place. If a write fails, the next save writes the changes. Most services use this
// class through DataServiceBase.
class RecordSaver {
public:
    struct Settings {
        std::string storageKey;
        FormatType formatType = FormatType::EncryptedJson;
        double debounceSeconds = 0.12;
    };

    RecordSaver(Settings settings, const Engine::RecordType& type, void* record, IStorageService& storage,
                Engine::Frame& frame);
    ~RecordSaver();

    // Call this once the record has been loaded. Saves before that do nothing, because they would overwrite the
    // player's progress with an empty record.
    void Open() { m_isOpen = true; }

    // Ends when all changes up to now are on the disk. Throws a StorageServiceException if the write fails. An
    // immediate save also writes the changes of debounced saves that are still waiting. The tasks of those saves are
    // cancelled.
    Engine::Task<> Save(SaveOption option);

    // Saves several records in one step. Use this when something has moved from one record to another, such as coins
    // from the pending rewards to the player's balance. If the write fails, the next saves also write these records
    // together, until one succeeds.
    static Engine::Task<> SaveTogether(std::vector<RecordSaver*> savers);

    // From now on, each save writes the unsaved changes of this record and of `other` together. Use this for records
    // that change together all the time, such as the player's balance and the level in which it is spent.
    void AlwaysSaveWith(RecordSaver& other) { m_bonds[&other] = other.m_bonds[this] = Always; }

    struct Replacement {
        RecordSaver& saver;
        const void* record;
    };
    // Replaces several records on the disk in one step. The game loads the new records at its next start. Until then,
    // changes in memory are no longer saved, and waiting saves are cancelled. If the write fails, nothing changes.
    static Engine::Task<> ReplaceTogether(std::vector<Replacement> replacements);

    // Requests a debounced save and returns at once.
    void RequestSave();

    Engine::Task<> SaveUnsavedChanges();

    // Writes `record` to the disk next to the current one. Saves wait until the returned write is confirmed, discarded
    // or destroyed; `record` must live until then. `onConfirmed` is called after the confirmation. It must replace the
    // record in memory with `record`.
    Engine::Task<std::unique_ptr<IPendingWrite>> Stage(const void* record, std::function<void()> onConfirmed);

    Engine::Task<> Delete();

    // `handler` is called after each save. If there has already been a save, it is also called at once.
    [[nodiscard]] Engine::Subscription OnSaved(std::function<void()> handler);

private:
    class DeferredWrite;
    static constexpr uint64_t Always = std::numeric_limits<uint64_t>::max();

    Engine::Task<> Write();
    Engine::Task<> WriteNow();
    Engine::DisposableAction ScheduleNextSave();
    std::vector<RecordSaver*> FindBound();
    void RepairNumbers();
    bool HasUnsavedChanges() const { return m_savedChange != m_lastChange; }

    Settings m_settings;
    const Engine::RecordType& m_type;
    void* m_record;
    IStorageService& m_storage;
    const Engine::ErrorReporter& m_errors;

    // Changes are numbered, so that a change made during a write still counts as unsaved after it.
    uint64_t m_lastChange = 0;
    uint64_t m_savedChange = 0;

    // Other records that must be written together with this one until the change with the given number is saved.
    std::map<RecordSaver*, uint64_t> m_bonds;

    bool m_isOpen = false;
    bool m_isReplaced = false;
    bool m_hasSaved = false;
    Engine::Signal<> m_saved;
    Engine::AsyncSemaphore m_writeGate{1};
    Engine::AsyncDebounceQueue m_saveDebounceQueue;
    DeferredWrite* m_pendingWrite = nullptr;
};

}
