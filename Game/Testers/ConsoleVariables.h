/*
 * Holds the typed values that testers enter, grouped in structs whose members register themselves.
 * Each member passes its struct as `*this`, and the constructor of ConsoleVariable adds the member
 * to the list behind All(). Code that only needs names and texts works through the ConsoleVariable
 * pointers, while code that knows the struct reads Value() or subscribes to `changed`. Values
 * marked Persistent::Yes are saved when they are written and read back at the next construction.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Files/Preferences.h"

namespace Game::Testers {

class ConsoleVariables;
enum class Persistent : bool { No, Yes };

// A value that testers enter and cheats use.
class ConsoleVariable {
public:
    virtual ~ConsoleVariable() = default;

    const char* Name() const { return m_name; }
    virtual bool IsText() const = 0;
    virtual std::string Text() const = 0;
    // Ignores a text that cannot be parsed.
    virtual void Write(const std::string& text) = 0;

protected:
    ConsoleVariable(ConsoleVariables& all, const char* name, Persistent kept);
    // The name is part of the key, for example "Console_Coins". A renamed variable no longer finds
    // its saved value, and two kept variables with the same name would share one.
    std::string Key() const { return std::string("Console_") + m_name; }

    Engine::Files::Preferences& m_preferences;
    // Only the pointer is stored, so the text must live as long as the variable. String literals
    // do.
    const char* const m_name;
    const Persistent m_kept;
};

template <class T>
class Variable final : public ConsoleVariable {
public:
    Variable(ConsoleVariables& all, const char* name, T value, Persistent kept = Persistent::Yes);

    // Fires from Write after the value has been stored, and not from Show.
    Engine::Signal<const T&> changed;

    const T& Value() const { return m_value; }
    // Sets the value without an event and without saving it.
    void Show(T value) { m_value = std::move(value); }

    bool IsText() const override { return std::is_same_v<T, std::string>; }
    std::string Text() const override;
    void Write(const std::string& text) override;

private:
    static std::optional<T> Read(const std::string& text);
    T m_value;
};

// The member functions are defined in the .cpp file for these two types. Another type needs an
// instantiation there.
extern template class Variable<int32_t>;
extern template class Variable<std::string>;

// Base of the structs that hold the variables for one part of the game. The structs are registered as ConsoleVariables.
class ConsoleVariables {
public:
    explicit ConsoleVariables(Engine::Container& services);
    // A copied list would still point to the variables inside the original struct.
    ConsoleVariables(const ConsoleVariables&) = delete;
    virtual ~ConsoleVariables() = default;

    const std::vector<ConsoleVariable*>& All() const { return m_all; }

private:
    friend class ConsoleVariable;
    Engine::Files::Preferences& m_preferences;
    // Points to members of the derived struct and does not own them. As part of the base, the list
    // exists before the first of these members registers. It keeps their order of declaration.
    std::vector<ConsoleVariable*> m_all;
};

// Shared by all catalogues of cheats that have no struct of their own.
struct Varialbles : ConsoleVariables {
    using ConsoleVariables::ConsoleVariables;

    Variable<int32_t> Level{*this, "Level", 1};
    Variable<int32_t> BoosterHint{*this, "Booster Hint Amount", 0};
    Variable<int32_t> BoosterUndo{*this, "Booster Undo Amount", 0};
    Variable<int32_t> Moves{*this, "Moves Amount", 0};
    Variable<int32_t> Coins{*this, "Coins", 0};
    // Persistent::No means that this value starts from its default at each construction, and that
    // writing it leaves the preferences alone.
    Variable<int32_t> UserId{*this, "User ID", 0, Persistent::No};
    Variable<std::string> InstallationToken{*this, "Installation Token", "", Persistent::No};
    Variable<std::string> FirebaseId{*this, "Firebase ID", "", Persistent::No};
    Variable<int32_t> LivesAddAmount{*this, "Lives Add Amount", 1};
    Variable<int32_t> LivesSubtractAmount{*this, "Lives Subtract Amount", 1};
    Variable<int32_t> TimerAddMinutes{*this, "Timer Add Minutes", 1};
    Variable<int32_t> TimerSubtractMinutes{*this, "Timer Subtract Minutes", 1};
    Variable<int32_t> InfiniteLivesAddMinutes{*this, "Infinite Lives Add Minutes", 5};
    Variable<int32_t> InfiniteLivesSubtractMinutes{*this, "Infinite Lives Subtract Minutes", 5};
    Variable<int32_t> AdsWatchedInDay{*this, "Ads Watched In Day", 0};
    Variable<int32_t> CurrencyPurchasesInDay{*this, "Currency Purchases In Day", 0};
    Variable<int32_t> LavaQuestCooldownAddSeconds{*this, "Lava Quest Cooldown Add Seconds", 60};
    Variable<int32_t> LavaQuestCooldownSubtractSeconds{*this, "Lava Quest Cooldown Subtract Seconds", 60};
    Variable<int32_t> LavaQuestRegenerateSeed{*this, "Lava Quest Regenerate Seed", 12345};
};

struct EndToEndVariables : ConsoleVariables {
    using ConsoleVariables::ConsoleVariables;

    Variable<std::string> TestName{*this, "Test Name", "My test"};
};

// Parameters of the cheats for the old town.
struct MetaVariables : ConsoleVariables {
    using ConsoleVariables::ConsoleVariables;

    Variable<int32_t> StartsAmount{*this, "Meta : Stars Amount", 1};
    Variable<std::string> SceneId{*this, "Meta : SceneId", "None"};
    Variable<std::string> BuildingId{*this, "Meta : BuildingId", "None"};
    // The prefix keeps the key "Console_Meta : Level" apart from "Console_Level".
    Variable<int32_t> Level{*this, "Meta : Level", 1};
};

struct RewardsBufferCheatsVariables : ConsoleVariables {
    using ConsoleVariables::ConsoleVariables;

    Variable<int32_t> CoinsAmount{*this, "[Rewards] Coins", 1};
    Variable<int32_t> WinStreakKeysAmount{*this, "[Rewards] WinStreak Keys", 1};
};

}
