#pragma once

#include "Game/Services/Foundation/Storage/RecordSaver.h"

namespace Game::Services::Storage {

// Gives the record that a data service starts with: the one that is kept, one from an older version, or a new one.
template <class T>
class IDataLoader {
public:
    virtual ~IDataLoader() = default;
    virtual Engine::Task<T> LoadAsync() = 0;
};

// A service whose changes may have to be written before the application goes. All are registered as this, so that the
// SaveGuard finds them.
class IWaitingSaves {
public:
    virtual ~IWaitingSaves() = default;
    virtual Engine::Task<> SaveWaiting() = 0;
};

// The base of the services that own a saved record each, such as the player's save. The record is loaded once. From then
// on it is one object that features change in place and then have saved: `SaveData(SaveOption::Debounce)`, or
// `RequestSave()` when they do not wait for it.
template <class T>
class DataServiceBase : public IWaitingSaves {
public:
    DataServiceBase(RecordSaver::Settings settings, IStorageService& storage, IDataLoader<T>& dataLoader,
                    Engine::Frame& frame)
        : m_dataLoader(dataLoader), m_saver(std::move(settings), Engine::DescribeRecord<T>(), m_data.get(), storage, frame) {
    }

    // A new record until the kept one is loaded.
    T& Data() { return *m_data; }
    const T& Data() const { return *m_data; }

    virtual Engine::Task<> InitializeAsync() {
        *m_data = co_await m_dataLoader.LoadAsync();
        m_saver.Open();
        m_initialized.SetValue();
    }
    // Before that, the record here says nothing about the player.
    bool IsLoaded() const { return m_initialized.IsDone(); }
    // To be awaited; ends when the record has been loaded.
    auto WaitInitialization() const { return m_initialized.Wait(); }

    // See RecordSaver.
    Engine::Task<> SaveData(SaveOption option) { return m_saver.Save(option); }
    void RequestSave() { m_saver.RequestSave(); }
    Engine::Task<> SaveWaiting() override { return m_saver.SaveWaiting(); }
    Engine::Subscription OnDataChanged(std::function<void()> handler) { return m_saver.OnSaved(std::move(handler)); }

    // The same for other contents.
    Engine::Task<> SaveData(T data, SaveOption option) {
        *m_data = std::move(data);
        return m_saver.Save(option);
    }

    // Writes `data` without putting it in force, neither on the disk nor here, until the result is confirmed.
    Engine::Task<std::unique_ptr<IPendingWrite>> SaveDataImmediatelyDeferred(T data) {
        auto staged = std::make_shared<T>(std::move(data));
        return m_saver.Stage(staged.get(), [this, staged] { *m_data = std::move(*staged); });
    }

    // Starts anew. The second save replaces the copy of the last one, which must not bring anything back.
    Engine::Task<> ResetSavedToDefault() {
        co_await SaveData(CreateDefault(), SaveOption::Immediately);
        co_await SaveData(SaveOption::Immediately);
    }

    // For RecordSaver::SaveTogether.
    RecordSaver& Saver() { return m_saver; }

    // Deletes what is kept. The record here stays, and the next save keeps it again.
    Engine::Task<> DeleteData() { return m_saver.Delete(); }

protected:
    virtual T CreateDefault() { return T(); }

private:
    IDataLoader<T>& m_dataLoader;
    const std::unique_ptr<T> m_data = std::make_unique<T>();  // whoever uses the service doesn't have to know T
    Engine::TaskSource<> m_initialized;
    RecordSaver m_saver;
};

}
