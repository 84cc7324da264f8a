#pragma once

#include <algorithm>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Conditions/ConditionsChecker.h"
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

    // Of contents that configuration lists, the most important one whose conditions the player fulfils: the first of equal
    // ones. Null if there is none. `isValid` leaves some out.
    template <class Content, class IsValid>
    const Content* SelectBestContent(const std::vector<Content>& contents, IsValid isValid) const {
        const auto& conditions = Get<Services::Conditions::ConditionsChecker>();
        const Content* best = nullptr;
        for (const Content& content : contents) {
            const int32_t bar = best ? best->priority : INT32_MIN;
            if (content.priority > bar && isValid(content) && conditions.Matches(content.conditions)) best = &content;
        }
        return best;
    }
    template <class Content>
    const Content* SelectBestContent(const std::vector<Content>& contents) const {
        return SelectBestContent(contents, [](const Content&) { return true; });
    }
    // For somebody who has paid: `best`, or else the first one with anything in it.
    template <class Content>
    static const Content* SelectPaidContent(const Content* best, const std::vector<Content>& contents) {
        const auto hasRewards = [](const Content& content) {
            return std::ranges::any_of(content.rewards, [](const auto& reward) { return reward.amount > 0; });
        };
        if (best && hasRewards(*best)) return best;
        const auto first = std::ranges::find_if(contents, hasRewards);
        return first == contents.end() ? nullptr : &*first;
    }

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
