#include "Game/Services/Storage/SaveGuard.h"

namespace Game::Services::Storage {

using Velmora::Lifecycle::ListenerPriorityLevel;

SaveGuard::SaveGuard(std::vector<IWaitingSaves*> services, Engine::Worker& worker, Velmora::Lifecycle::ApplicationEventsInvoker& events)
    : m_services(std::move(services)),
      m_worker(worker),
      m_first(events.AddListener(*this, ListenerPriorityLevel::High)),
      m_last(events.AddListener(*this, ListenerPriorityLevel::Low)) {}

Engine::Task<> SaveGuard::OnPause(bool isPaused) {
    if (isPaused) SaveAll();
    co_return;
}

Engine::Task<> SaveGuard::OnFocus(bool hasFocus) {
    if (!hasFocus) SaveAll();
    co_return;
}

void SaveGuard::SaveAll() {
    std::vector<Engine::Task<>> saves;
    for (IWaitingSaves* service : m_services) saves.push_back(service->SaveWaiting());
    m_worker.Finish();
}

}
