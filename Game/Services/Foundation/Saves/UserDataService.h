#pragma once

#include "Engine/Records/OtherMembers.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Saves {

struct UserData;
class UserDataLoader;

// Owns the player's save while the game runs. Features change their part of it in place, for example `Data<LivesData>()`,
// and then request a save.
class UserDataService : public Storage::DataServiceBase<UserData>, public Velmora::Lifecycle::IApplicationEventsListener {
public:
    UserDataService(Storage::IStorageService& storage, UserDataLoader& loader,
                    Velmora::Lifecycle::ApplicationEventsInvoker& events, Engine::Frame& frame);
    ~UserDataService() override;

    using DataServiceBase::Data;

    // Callers only need the header of `Part`, not UserData.h. Define a new part in the folder of its feature,
    // and declare its name in the save:
    //
    //     static constexpr std::string_view NameInSave = "trialData";
    template <class Part>
    Part& Data() {
        if constexpr (requires { Part::NameInSave; }) {
            return Others().template Get<Part>(Part::NameInSave);
        } else {
            return *static_cast<Part*>(Find(Part::Describe()));
        }
    }
    template <class Part>
    const Part& Data() const {
        return const_cast<UserDataService&>(*this).Data<Part>();
    }

    // Number of the next level to play. The first level is 1.
    int32_t LevelNumber() const;

    // Loads the save. After that, it is also saved whenever the application loses the focus.
    Engine::Task<> Initialize();

    // The file is written a little later, so that several changes are saved together.
    void SavePlayerData() { RequestSave(); }

    // Ends when the file is written. Throws if that fails.
    Engine::Task<> SavePlayerDataAsync() { return SaveData(Storage::SaveOption::Immediately); }

    // Replaces the save with that of a new player.
    Engine::Task<> DeleteSaveData();

    Engine::Task<> OnFocus(bool hasFocus) override;

protected:
    UserData CreateDefault() override;

private:
    void* Find(const Engine::RecordType& part);
    Engine::OtherMembers& Others();

    Engine::Frame& m_frame;
    Velmora::Lifecycle::ApplicationEventsInvoker& m_events;
    Engine::Subscription m_listening;
};

constexpr bool IsTutorial(int32_t levelIndex) { return levelIndex < 1; }
bool IsCurrentLevelTutorial(const UserData& data);

}
