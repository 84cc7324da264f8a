#pragma once

#include "Engine/Records/OtherMembers.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Saves {

struct UserData;
class UserDataLoader;

// Owns the player's save while the game runs. Features change their part of it in place, `Data<LivesData>()`,
// and then ask for all of it to be saved.
class UserDataService : public Storage::DataServiceBase<UserData>, public Velmora::Lifecycle::IApplicationEventsListener {
public:
    UserDataService(Storage::IStorageService& storage, UserDataLoader& loader,
                    Velmora::Lifecycle::ApplicationEventsInvoker& events, Engine::Frame& frame);
    ~UserDataService() override;

    using DataServiceBase::Data;

    // The record of one feature. Whoever asks for it includes that one only, from `Records`, or from the feature's own folder:
    // such a record says under which name the save keeps it.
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

    // Of the level that comes next. The first one is 1.
    int32_t LevelNumber() const;

    // Loads the save. From then on it is saved whenever the player turns to something else, too.
    Engine::Task<> Initialize();

    // A little later, many changes in one go. Nobody waits for it.
    void SavePlayerData() { RequestSave(); }

    // Ends when everything is on the disk, and throws if it does not get there.
    Engine::Task<> SavePlayerDataAsync() { return SaveData(Storage::SaveOption::Immediately); }

    // The player begins anew.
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

// In the level that teaches a new player. Levels are counted from 0.
constexpr bool IsTutorial(int32_t levelIndex) { return levelIndex < 1; }
bool IsCurrentLevelTutorial(const UserData& data);

}
