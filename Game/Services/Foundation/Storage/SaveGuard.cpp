#include "Game/Services/Foundation/Storage/SaveGuard.h"

namespace Game::Services::Storage {

using Engine::Drawing::FocusEvent;
using Engine::Drawing::PauseEvent;

SaveGuard::SaveGuard(std::vector<IUnsavedChanges*> services, Engine::Worker& worker, WindowEvents& windowEvents)
    : m_services(std::move(services)), m_worker(worker),
      m_leaving(windowEvents.Subscribe([this](const Engine::Drawing::WindowEvent& event) {
          const auto* focus = std::get_if<FocusEvent>(&event);
          const auto* pause = std::get_if<PauseEvent>(&event);
          if ((focus && !focus->hasFocus) || (pause && pause->isPaused)) SaveAll();
      })) {}

void SaveGuard::SaveAll() {
    std::vector<Engine::Task<>> saves;
    for (IUnsavedChanges* service : m_services) saves.push_back(service->SaveUnsavedChanges());
    m_worker.Finish();
}

}
