// economy-report [LANGUAGE]: prints how much simulated players earn, spend and build in 90 days. Uses the shipped
// configuration and levels.

#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Tools/Economy/SimulatedPlayer.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <numeric>

namespace {

using namespace Tools::Economy;

constexpr int Days = 90;

// A column of the table: 100 players with the same habits and different luck.
using Group = std::vector<Ledger>;

template <class Value>
double Mean(const Group& group, Value value) {
    double sum = 0;
    for (const Ledger& ledger : group) sum += value(ledger);
    return sum / static_cast<double>(group.size());
}

double Total(const std::map<std::string, double>& amounts) {
    return std::accumulate(amounts.begin(), amounts.end(), 0.0,
                           [](double sum, const auto& entry) { return sum + entry.second; });
}

template <class Value>
void Print(const std::string& name, const std::vector<Group>& groups, Value value) {
    std::printf("%-44s", name.c_str());
    for (const Group& group : groups) std::printf("%8.0f", Mean(group, value));
    std::puts("");
}

void PrintAmounts(const char* title, const std::vector<Group>& groups, std::map<std::string, double> Ledger::* amounts) {
    Print(title, groups, [&](const Ledger& ledger) { return Total(ledger.*amounts) / Days; });
    std::map<std::string, double> names;
    for (const Group& group : groups) {
        for (const Ledger& ledger : group) names.insert((ledger.*amounts).begin(), (ledger.*amounts).end());
    }
    for (const auto& [name, unused] : names) {
        Print("  " + name, groups, [&, &source = name](const Ledger& ledger) {
            const auto found = (ledger.*amounts).find(source);
            return found == (ledger.*amounts).end() ? 0 : found->second / Days;
        });
    }
}

void Reckon(const char* language) {
    const auto configs = Game::Services::Configuration::ReadShippedConfiguration();
    const auto levels = Tools::Levels::PlayShippedLevels(language, 100);

    std::vector<Group> groups;
    std::printf("%-44s", "levels a day");
    for (const double slowness : {1.0, 1.05}) {
        for (const int levelsADay : {3, 7, 20}) {
            std::printf("%7d%s", levelsADay, slowness > 1 ? "*" : " ");
            Group& group = groups.emplace_back();
            for (unsigned luck = 0; luck < 100; ++luck) {
                group.push_back(SimulatedPlayer(configs, levels, levelsADay, slowness, luck).SimulateDays(Days));
            }
        }
    }
    std::puts("");
    PrintAmounts("coins earned a day", groups, &Ledger::coinsEarned);
    PrintAmounts("coins spent a day", groups, &Ledger::coinsSpent);
    for (const int day : {7, 30, 60, 90}) {
        Print("coins after " + std::to_string(day) + " days", groups,
              [=](const Ledger& ledger) { return ledger.balances[static_cast<size_t>(day) - 1]; });
    }
    // After that day, the simulated players begin again with the first level. Real players have to wait for new levels.
    Print("all levels won on day (91: not yet)", groups, [&](const Ledger& ledger) {
        return std::min(Days + 1.0, std::ceil(static_cast<double>(levels.size()) * Days / ledger.wins));
    });
    Print("losses in 100 levels", groups, [](const Ledger& ledger) { return 100 * ledger.losses / ledger.wins; });
    Print("losses without coins for more moves, in %", groups,
          [](const Ledger& ledger) { return ledger.losses == 0 ? 0 : 100 * ledger.unpaidLosses / ledger.losses; });
    Print("stars a week", groups, [](const Ledger& ledger) { return ledger.stars / Days * 7; });
    for (size_t region = 0; region < configs.metaRegionBalanceConfigTable.configs.size(); ++region) {
        Print("region " + std::to_string(region + 1) + " finished on day (91: not yet)", groups, [=](const Ledger& ledger) {
            return region < ledger.regionDays.size() ? ledger.regionDays[region] : Days + 1;
        });
    }
    Print("longest time without building, in days", groups, [](const Ledger& ledger) { return ledger.longestPause; });
    Print("weeks (of 13) with a piggy bank to buy", groups, [](const Ledger& ledger) { return ledger.piggyBanks; });
    std::puts("* players who need 5 % more moves");
}

}

int main(int count, char** arguments) {
    try {
        Reckon(count > 1 ? arguments[1] : "en");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
