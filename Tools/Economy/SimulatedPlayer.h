#pragma once

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tools/Levels/PlayedLevels.h"

#include <map>
#include <random>
#include <span>
#include <string>
#include <vector>

namespace Tools::Economy {

using Levels::PlayedLevel;

// Numbers are sums over all days, unless their comment says something else.
struct Ledger {
    std::map<std::string, double> coinsEarned;  // by source
    std::map<std::string, double> coinsSpent;   // by purpose
    std::vector<double> balances;               // coins at the end of each day
    double stars = 0;
    double wins = 0;
    double losses = 0;               // attempts in which the player ran out of moves
    double unpaidLosses = 0;         // losses in which the player had too few coins for more moves
    std::vector<double> regionDays;  // the day on which each region of the town was completed
    double longestPause = 0;         // most days in a row without building
    double piggyBanks = 0;           // weeks in which the piggy bank could be bought
};

// A player who starts at level 46 on a Monday. Takes part in every event, buys boosters, and spends the stars on the
// town at the end of each day.
class SimulatedPlayer {
public:
    // `slowness` multiplies the number of moves that the player needs to win.
    SimulatedPlayer(const Game::Services::Configuration::GameplayRemoteConfigs& configs, std::span<const PlayedLevel> levels,
                    int levelsADay, double slowness, unsigned seed);

    Ledger SimulateDays(int days);

private:
    using RewardType = Game::Services::Rewards::RewardType;

    // The player's progress in an event that restarts every week.
    struct Progress {
        int run = -1;
        size_t stage = 0;
        double points = 0;
    };

    void Play();
    // Buys missing boosters and uses them. Returns the number of moves that they save.
    int UseBoosters(int difficulty);
    bool TryToWin(const PlayedLevel& level, int attempt);
    void Win(const PlayedLevel& level, bool isFirstAttempt);
    void WinCrowns(const PlayedLevel& level, bool isFirstAttempt);
    void WinStreak();
    void WinLavaQuest();
    void WinPuzzle();
    void WinDigging();
    void WinRace();
    void FillPiggyBank();
    void OpenDailyGift();
    void OpenTreasure();
    bool Build();

    bool Pay(int coins, const char* purpose);
    void Receive(RewardType type, double amount, const char* source);
    template <class Rewards>
    void Receive(const Rewards& rewards, const char* source);
    // Whether an event runs now. Resets the progress when a new week of the event has begun.
    bool Runs(const Game::Services::Time::Schedule& schedule, Progress& progress) const;
    bool Happens(double chance) { return std::uniform_real_distribution<>()(m_random) < chance; }

    const Game::Services::Configuration::GameplayRemoteConfigs& m_configs;
    const std::span<const PlayedLevel> m_levels;
    const int m_levelsADay;
    const double m_slowness;
    std::mt19937 m_random;

    double m_hour = 0;  // since the first Monday, 0:00
    size_t m_level = 45;
    std::map<RewardType, double> m_owned;
    int m_movesLeft = 0;  // at the end of the last attempt; negative if moves were missing
    Ledger m_ledger;

    std::map<std::string, Progress> m_crowns;
    Progress m_streak, m_lava, m_puzzle, m_digging, m_race, m_piggyBank;
    std::vector<double> m_rivals;  // the hour at which each rival finishes the race
    size_t m_gifts = 0;
    size_t m_region = 0;
    std::map<std::string, size_t> m_built;  // number of finished steps of each building
    int m_experience = 0;                   // in the current region
};

}
