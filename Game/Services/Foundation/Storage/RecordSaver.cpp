#include "Game/Services/Foundation/Storage/RecordSaver.h"

#include <algorithm>

#include "Engine/Records/RecordValue.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Storage {

static std::string TextOf(const std::exception_ptr& error) { return Velmora::Logging::LoggedError(error).Text(); }

class RecordSaver::DeferredWrite : public IPendingWrite {
public:
    DeferredWrite(RecordSaver& saver, std::unique_ptr<IPendingWrite> storageWrite, std::function<void()> onConfirmed,
                  Engine::AsyncSemaphoreToken gate)
        : m_saver(saver), m_storageWrite(std::move(storageWrite)), m_onConfirmed(std::move(onConfirmed)),
          m_gate(std::move(gate)) {
        saver.m_pendingWrite = this;
    }
    ~DeferredWrite() override { Discard(); }

    StorageResult<bool> Confirm() override {
        if (m_isCompleted) throw std::logic_error("The deferred write is already completed");
        const auto result = m_storageWrite->Confirm();
        if (result.isSuccess) {
            m_onConfirmed();
            m_saver.m_savedChange = m_saver.m_lastChange;
        }
        Complete();
        return result;
    }

    StorageResult<bool> Discard() override {
        if (m_isCompleted) return StorageResult<bool>::Success(true);
        const auto result = m_storageWrite->Discard();
        Complete();
        return result;
    }

private:
    void Complete() {
        m_isCompleted = true;
        m_saver.m_pendingWrite = nullptr;
        m_gate.Dispose();
    }

    RecordSaver& m_saver;
    std::unique_ptr<IPendingWrite> m_storageWrite;
    std::function<void()> m_onConfirmed;
    Engine::AsyncSemaphoreToken m_gate;
    bool m_isCompleted = false;
};

RecordSaver::RecordSaver(Settings settings, const Engine::RecordType& type, void* record, IStorageService& storage,
                         Engine::Frame& frame)
    : m_settings(std::move(settings)), m_type(type), m_record(record), m_storage(storage), m_errors(frame.Errors()),
      m_saveDebounceQueue(frame, [this] { return Write(); }, m_settings.debounceSeconds) {}

RecordSaver::~RecordSaver() {
    if (m_pendingWrite) m_pendingWrite->Discard();
    for (const auto& [other, change] : m_bonds) other->m_bonds.erase(this);
}

// JSON cannot store infinity or NaN. A single one would make every save fail.
void RecordSaver::RepairNumbers() {
    for (const std::string& place : Engine::ReplaceNonFinite(m_type, m_record)) {
        const std::string text = "'" + m_settings.storageKey + "' had an invalid number at " + place + ", replaced with 0";
        m_errors.Report(std::make_exception_ptr(StorageServiceException(text)));
    }
}

// This record and all others that must be written with it.
std::vector<RecordSaver*> RecordSaver::FindBound() {
    std::vector<RecordSaver*> savers{this};
    for (size_t i = 0; i < savers.size(); ++i) {
        for (const auto& [other, change] : savers[i]->m_bonds) {
            const bool isBound = change > savers[i]->m_savedChange && other->m_isOpen && other->HasUnsavedChanges();
            if (isBound && std::ranges::find(savers, other) == savers.end()) savers.push_back(other);
        }
    }
    return savers;
}

Engine::Task<> RecordSaver::Write() {
    if (m_isReplaced) throw Engine::Cancelled{};
    if (!m_isOpen) co_return;
    const auto isBusy = [](const RecordSaver* saver) { return !saver->m_writeGate.IsEmpty(); };
    std::vector<RecordSaver*> savers = FindBound();
    // Wait for one gate at a time and release it at once. Holding one gate while waiting for another could cause a
    // deadlock.
    for (auto busy = std::ranges::find_if(savers, isBusy); busy != savers.end();
         busy = std::ranges::find_if(savers, isBusy)) {
        (co_await (*busy)->m_writeGate.Acquire()).Dispose();
        savers = FindBound();
    }
    if (m_isReplaced) throw Engine::Cancelled{};
    if (!HasUnsavedChanges()) co_return;  // The previous write included these changes.

    std::vector<Engine::AsyncSemaphoreToken> gates;
    std::vector<RecordToWrite> records;
    std::vector<uint64_t> changes;
    for (RecordSaver* saver : savers) {
        gates.push_back(saver->m_writeGate.Acquire().Take());
        saver->RepairNumbers();
        records.push_back({saver->m_settings.storageKey, saver->m_settings.formatType, saver->m_type, saver->m_record});
        changes.push_back(saver->m_lastChange);
    }
    const auto result = records.size() > 1
                            ? co_await m_storage.WriteTogether(std::move(records))
                            : co_await m_storage.Write(m_settings.storageKey, m_settings.formatType, m_type, m_record, {});
    if (!result.isSuccess) {
        throw StorageServiceException("Write of '" + m_settings.storageKey + "' failed: " + TextOf(result.exception));
    }
    for (size_t i = 0; i < savers.size(); ++i) {
        savers[i]->m_savedChange = changes[i];
        savers[i]->m_hasSaved = true;
    }
    gates.clear();
    for (RecordSaver* saver : savers) saver->m_saved.Fire();
}

Engine::Task<> RecordSaver::SaveTogether(std::vector<RecordSaver*> savers) {
    for (RecordSaver* saver : savers) {
        ++saver->m_lastChange;
        for (RecordSaver* other : savers) {
            if (other == saver) continue;
            uint64_t& bond = saver->m_bonds[other];
            bond = std::max(bond, saver->m_lastChange);
        }
    }
    // Writing one of the records also writes the others.
    const auto open = std::ranges::find_if(savers, [](const RecordSaver* saver) { return saver->m_isOpen; });
    if (open != savers.end()) co_await (*open)->WriteNow();
}

Engine::Task<> RecordSaver::WriteNow() {
    const Engine::DisposableAction askAgain = ScheduleNextSave();
    co_await Write();
}

// When the result is destroyed, requests another save if there are still unsaved changes. The current save may have
// failed, or its caller may have cancelled it.
Engine::DisposableAction RecordSaver::ScheduleNextSave() {
    return Engine::DisposableAction([this] {
        if (HasUnsavedChanges()) m_saveDebounceQueue.DoTask();
    });
}

Engine::Task<> RecordSaver::Save(SaveOption option) {
    ++m_lastChange;
    if (option == SaveOption::Debounce) return m_saveDebounceQueue.DoTaskAsync();
    m_saveDebounceQueue.CancelAllPending();
    return WriteNow();
}

void RecordSaver::RequestSave() {
    ++m_lastChange;
    m_saveDebounceQueue.DoTask();
}

Engine::Task<> RecordSaver::SaveUnsavedChanges() {
    if (m_isOpen && HasUnsavedChanges()) co_await Write();
}

Engine::Task<> RecordSaver::ReplaceTogether(std::vector<Replacement> replacements) {
    // Waits for the gates as in Write.
    const auto isBusy = [](const Replacement& each) { return !each.saver.m_writeGate.IsEmpty(); };
    for (auto busy = std::ranges::find_if(replacements, isBusy); busy != replacements.end();
         busy = std::ranges::find_if(replacements, isBusy)) {
        (co_await busy->saver.m_writeGate.Acquire()).Dispose();
    }
    std::vector<Engine::AsyncSemaphoreToken> gates;
    std::vector<RecordToWrite> records;
    for (const auto& [saver, record] : replacements) {
        gates.push_back(saver.m_writeGate.Acquire().Take());
        records.push_back({saver.m_settings.storageKey, saver.m_settings.formatType, saver.m_type, record});
    }
    const auto result = co_await replacements.front().saver.m_storage.WriteTogether(std::move(records));
    if (!result.isSuccess) throw StorageServiceException("Could not replace the records: " + TextOf(result.exception));
    for (const auto& [saver, record] : replacements) {
        saver.m_isOpen = false;
        saver.m_isReplaced = true;
    }
}

Engine::Task<std::unique_ptr<IPendingWrite>> RecordSaver::Stage(const void* record, std::function<void()> onConfirmed) {
    if (m_pendingWrite) {
        throw std::logic_error("'" + m_settings.storageKey + "' already has a deferred write awaiting confirmation");
    }
    // The saves that are cancelled here are requested again at the end, whether or not this write succeeds.
    m_saveDebounceQueue.CancelAllPending();
    const Engine::DisposableAction askAgain = ScheduleNextSave();
    auto gate = co_await m_writeGate.Acquire();
    auto staged = co_await m_storage.WriteDeferred(m_settings.storageKey, m_settings.formatType, m_type, record, {});
    if (!staged.isSuccess) {
        throw StorageServiceException("Deferred write for '" + m_settings.storageKey +
                                      "' failed: " + TextOf(staged.exception));
    }
    co_return std::make_unique<DeferredWrite>(*this, std::move(staged.data), std::move(onConfirmed), std::move(gate));
}

Engine::Task<> RecordSaver::Delete() { co_await m_storage.DeleteAsync(m_settings.storageKey); }

Engine::Subscription RecordSaver::OnSaved(std::function<void()> handler) {
    if (m_hasSaved) handler();
    return m_saved.Subscribe(std::move(handler));
}

}
