#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {}  // for the alias below; its contents are in Configuration/Sections

namespace Game::LiveOps {

namespace Configuration = Services::Configuration;
namespace Saves = Services::Saves;

using Engine::StoredTime;
using Engine::Task;
using Engine::Ticks;
using Engine::UtcTime;

// A base class for the classes of events and offers.
class FeaturePart : protected Engine::ServiceUser {
protected:
    explicit FeaturePart(Engine::Container& services) : ServiceUser(services) {}

    // The feature's record in the save. Change it in place and call `Save`, which writes it a little later.
    template <class Part>
    Part& Data() const {
        return m_userData.Data<Part>();
    }
    Saves::UserData& Data() const { return m_userData.Data(); }
    void Save() const { m_userData.SavePlayerData(); }

    // The number of the next level. The first level is 1.
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }

    Velmora::Logging::IGlobalLogger& m_logger = Get();

    template <class T, class... Values>
    T LogAndReturn(T answer, std::string_view why, const Values&... values) const {
        m_logger.Debug(why, values...);
        return answer;
    }

private:
    Saves::UserDataService& m_userData = Get();
};

}
