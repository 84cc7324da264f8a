#include "Game/Services/Storage/DataServiceBase.h"

#include "Engine/Frame/Worker.h"

namespace Game::Services::Storage {

void SaveAllWaiting(const std::vector<IWaitingSaves*>& services, Engine::Worker& worker) {
    std::vector<Engine::Task<>> saves;
    for (IWaitingSaves* service : services) saves.push_back(service->SaveWaiting());
    worker.Finish();
}

}
