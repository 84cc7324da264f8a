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

// Writes one record that changes in place, so that no change is lost: what could not be written is written with the next
// save. DataServiceBase is this for a record of a certain type.
class RecordSaver {
public:
    struct Settings {
        std::string storageKey;
        FormatType formatType = FormatType::EncryptedJson;
        double debounceSeconds = 0.12;
    };

    RecordSaver(Settings settings, const Engine::RecordType& type, void* record, IStorageService& storage,
                Engine::Frame& frame);
    // A write that is staged is discarded.
    ~RecordSaver();

    // To be called once the record holds what was kept: nothing is written before, so that a save that comes too early does
    // not take the player's progress away.
    void Open() { m_isOpen = true; }

    // Ends when everything that has changed until now is on the disk, or throws a StorageServiceException. A debounced save
    // waits a little for others; one that is overtaken by an immediate save is cancelled, and the changes go with that one.
    Engine::Task<> Save(SaveOption option);

    // Saves at once several records of which one has got what another one gave: coins that have left the list of rewards and
    // lie in the purse now. They are written in one step, and none without the others until that has succeeded.
    //
    //     co_await RecordSaver::SaveTogether({&m_userData.Saver(), &m_rewards.Saver()});
    static Engine::Task<> SaveTogether(std::vector<RecordSaver*> savers);

    // Of two records that change together all the time, such as what the player owns and the level in which it is spent: from
    // now on neither is written without what has changed in the other.
    void KeepWith(RecordSaver& other) { m_bonds[&other] = other.m_bonds[this] = Always; }

    // Puts other records in the place of these on the disk, in one step, for the next start of the game. What changes here
    // from then on is not kept any more: who waits for a save of it is cancelled. If it fails, nothing has happened.
    struct Replacement {
        RecordSaver& saver;
        const void* record;
    };
    static Engine::Task<> ReplaceTogether(std::vector<Replacement> replacements);

    // A debounced save that nobody waits for.
    void RequestSave();

    // Writes at once what waits to be written, and does nothing otherwise. While a write is staged it has to wait as well.
    Engine::Task<> SaveWaiting();

    // Writes `record`, which has to live until then, beside the one in force. Until the result is confirmed or discarded,
    // which also happens when it goes, every save waits. `onConfirmed` makes `record` the one that is saved from then on.
    Engine::Task<std::unique_ptr<IPendingWrite>> Stage(const void* record, std::function<void()> onConfirmed);

    Engine::Task<> Delete();

    // Called after each save, and at once if there has been one.
    [[nodiscard]] Engine::Subscription OnSaved(std::function<void()> handler);

private:
    class DeferredWrite;
    static constexpr uint64_t Always = std::numeric_limits<uint64_t>::max();

    Engine::Task<> Write();
    Engine::Task<> WriteNow();
    Engine::DisposableAction AskAgain();
    std::vector<RecordSaver*> FindBound();
    void RepairNumbers();
    bool HasUnsavedChanges() const { return m_savedChange != m_lastChange; }

    Settings m_settings;
    const Engine::RecordType& m_type;
    void* m_record;
    IStorageService& m_storage;
    const Engine::ErrorReporter& m_errors;

    // Changes are counted, so that those which come during a write are not taken for written.
    uint64_t m_lastChange = 0;
    uint64_t m_savedChange = 0;

    // Records that have to be written with this one, until the change of that number is.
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
