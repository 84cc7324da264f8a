#pragma once

#include "Game/Services/Foundation/Storage/RecordSaver.h"

namespace Game::Services::Storage {

// Loads the saved record of a data service, or returns a new one if there is none.
template <class T>
class IDataLoader {
public:
    virtual ~IDataLoader() = default;
    virtual Engine::Task<T> LoadAsync() = 0;
};

// A service that may have unsaved changes. SaveGuard saves them when the application loses the focus or ends. Register
// each such service under this type.
class IUnsavedChanges {
public:
    virtual ~IUnsavedChanges() = default;
    virtual Engine::Task<> SaveUnsavedChanges() = 0;
};

// Base class of the services that own a saved record, such as the player's save. The record is loaded once. After that,
// features change it in place and save it with `SaveData(SaveOption::Debounce)`, or with `RequestSave()` if they do not
// wait for the result.
template <class T>
class DataServiceBase : public IUnsavedChanges {
public:
    DataServiceBase(RecordSaver::Settings settings, IStorageService& storage, IDataLoader<T>& dataLoader,
                    Engine::Frame& frame)
        : m_dataLoader(dataLoader), m_saver(std::move(settings), Engine::DescribeRecord<T>(), m_data.get(), storage, frame) {
    }

    // A default record until the saved one is loaded.
    T& Data() { return *m_data; }
    const T& Data() const { return *m_data; }

    virtual Engine::Task<> InitializeAsync() {
        *m_data = co_await m_dataLoader.LoadAsync();
        m_saver.Open();
        m_initialized.SetValue();
    }
    bool IsLoaded() const { return m_initialized.IsDone(); }
    auto WaitInitialization() const { return m_initialized.Wait(); }

    Engine::Task<> SaveData(SaveOption option) { return m_saver.Save(option); }
    void RequestSave() { m_saver.RequestSave(); }
    Engine::Task<> SaveUnsavedChanges() override { return m_saver.SaveUnsavedChanges(); }
    // Calls `handler` after each save, not after each change. If there has already been a save, also calls it at once.
    Engine::Subscription OnDataChanged(std::function<void()> handler) { return m_saver.OnSaved(std::move(handler)); }

    Engine::Task<> SaveData(T data, SaveOption option) {
        *m_data = std::move(data);
        return m_saver.Save(option);
    }

    // Writes `data` to the disk next to the current record. Only when the returned write is confirmed does `data` replace
    // the current record, both on the disk and in memory.
    Engine::Task<std::unique_ptr<IPendingWrite>> SaveDataImmediatelyDeferred(T data) {
        auto staged = std::make_shared<T>(std::move(data));
        return m_saver.Stage(staged.get(), [this, staged] { *m_data = std::move(*staged); });
    }

    // Saves twice, because the storage also keeps the previous save as a backup, and the old data must not stay there.
    Engine::Task<> ResetSavedToDefault() {
        co_await SaveData(CreateDefault(), SaveOption::Immediately);
        co_await SaveData(SaveOption::Immediately);
    }

    // For RecordSaver::SaveTogether and similar functions.
    RecordSaver& Saver() { return m_saver; }

    // The record in memory stays, and the next save writes it again.
    Engine::Task<> DeleteData() { return m_saver.Delete(); }

protected:
    virtual T CreateDefault() { return T(); }

private:
    IDataLoader<T>& m_dataLoader;
    // A pointer, so that the header of a derived class does not need the definition of T.
    const std::unique_ptr<T> m_data = std::make_unique<T>();
    Engine::TaskSource<> m_initialized;
    RecordSaver m_saver;
};

}
