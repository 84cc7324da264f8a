#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Configuration {}  // each includes the sections that it asks for

namespace Game::LiveOps {

namespace Configuration = Services::Configuration;
namespace Saves = Services::Saves;

using Engine::StoredTime;
using Engine::Task;
using Engine::Ticks;
using Engine::UtcTime;

// What every class of an event or an offer stands on: the player's save, the configuration and the log.
class FeaturePart : protected Engine::ServiceUser {
protected:
    explicit FeaturePart(Engine::Container& services) : ServiceUser(services) {}

    // A feature changes its record in place. `Save` has it written a little later.
    template <class Part>
    Part& Data() const {
        return m_userData.Data<Part>();
    }
    Saves::UserData& Data() const { return m_userData.Data(); }
    void Save() const { m_userData.SavePlayerData(); }

    // Of the level that comes next. The first one is 1.
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }

    Velmora::Logging::IGlobalLogger& m_logger = Get();

    // Gives the answer back, and has the log say why it is so.
    template <class T, class... Values>
    T Answer(T answer, std::string_view why, const Values&... values) const {
        m_logger.Debug(why, values...);
        return answer;
    }

private:
    Saves::UserDataService& m_userData = Get();
};

}
