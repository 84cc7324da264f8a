#include "Game/Services/Foundation/Deletion/UserDeletionService.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Saves/CoreUserDataService.h"
#include "Modules/Analytics/IInHouseAnalyticsInitializer.h"
#include "Modules/Login/AuthAdapter.h"
#include "Modules/Privacy/ConsentCleanerService.h"
#include "Modules/Privacy/ConsentService.h"

namespace Game::Services::Deletion {

Engine::Task<> UserDeletionService::Delete() {
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    std::vector<Engine::Task<>> local;
    local.push_back(Get<Saves::CoreUserDataService>().ClearAsync());
    for (auto* listener : Services().All<IDeletionDataListener>()) local.push_back(listener->DeleteDataAsync());
    auto request = Get<Velmora::Privacy::ConsentCleanerService>().CleanGdprData();

    std::exception_ptr failure;
    for (auto& task : local) {
        co_await task.Settled();
        if (!task.Error()) continue;
        failure = task.Error();
        logger.Error(failure, "[UserDeletionService] Could not delete all data of the player from the device");
    }
    co_await request.Settled();
    if (request.Error())
        logger.Error(request.Error(), "[UserDeletionService] Could not send the deletion request to the backend");
    if (failure) std::rethrow_exception(failure);
    // The analytics events are deleted only now, because the steps above send some.
    if (auto* events = Services().Try<Velmora::Analytics::IInHouseAnalyticsInitializer>()) events->ForgetPlayer();
    Get<Velmora::Privacy::IConsentService>().Reset();
    for (auto* account : Services().All<Velmora::Login::AuthAdapter>()) account->SignOut();
    Get<Engine::Application>().Quit();
}

}
