#include "Tools/Economy/SimulatedPlayer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Records/StoredTime.h"

namespace Tools::Economy {

using namespace Game::Services::Configuration;

namespace {

// Assumptions about players.
constexpr double GoldenCardsUsed = 0.85;     // share of a level's golden cards that bring crowns
constexpr double GoodMovesACard = 0.64;      // good moves per card of a level, counting only those in completed streaks
constexpr double PaidRestoresALevel = 0.13;  // how often per attempt the player pays to turn the waste over
constexpr double MovesAfterALoss = 0.95;     // factor for the needed moves after a loss: the player knows the cards
constexpr double BuysMoreMoves = 0.7;        // share of players who buy more moves if they can pay and would then win
constexpr int MostAttempts = 8;              // the last attempt always counts as a win
// Number of spades that a player needs to complete each stage of the digging event, including those for earlier stages.
constexpr double SpadesForStage[] = {9, 21, 38, 57, 77, 98, 122, 148};

struct BoosterHabit {
    Game::Services::Rewards::RewardType type;
    double uses;  // average number per attempt
    int saves;    // moves that one booster saves
};
using enum Game::Services::Rewards::RewardType;
constexpr BoosterHabit BoosterHabits[] = {{Hint, 0.15, 2}, {Undo, 0.25, 1}, {Joker, 0.05, 4}};
// The use of these boosters depends on the level, so StartersUsed replaces `uses`.
constexpr BoosterHabit StarterHabits[] = {{Magnet, 0, 6}, {Hammer, 0, 5}};
constexpr double StartersUsed[] = {0, 0, 0.15, 0.5, 0.8};  // average number per attempt, by the level's difficulty

constexpr double Week = 7 * 24;

struct Visit {
    double hour;
    int levels;
};
std::vector<Visit> VisitsOf(int levelsADay) {
    if (levelsADay < 5) return {{8.5, levelsADay}};
    return {{8.5, (levelsADay + 1) / 2}, {20, levelsADay / 2}};
}

}

SimulatedPlayer::SimulatedPlayer(const GameplayRemoteConfigs& configs, std::span<const PlayedLevel> levels, int levelsADay,
                                 double slowness, unsigned seed)
    : m_configs(configs), m_levels(levels), m_levelsADay(levelsADay), m_slowness(slowness), m_random(seed),
      m_owned{{Coins, 2500}, {Stars, 5}, {Hint, 4}, {Undo, 5}, {Joker, 1}, {Magnet, 3}, {Hammer, 3}} {}

Ledger SimulatedPlayer::SimulateDays(int days) {
    int pause = 0;
    for (int day = 0; day < days; ++day) {
        m_hour = day * 24;
        OpenDailyGift();
        if (day % 7 == 5) OpenTreasure();
        for (const Visit& visit : VisitsOf(m_levelsADay)) {
            m_hour = day * 24 + visit.hour;
            for (int i = 0; i < visit.levels; ++i, m_hour += 0.05) Play();
        }
        const bool isFinished = m_region == m_configs.metaRegionBalanceConfigTable.configs.size();
        pause = Build() || isFinished ? 0 : pause + 1;
        while (Build()) {
        }
        m_ledger.longestPause = std::max(m_ledger.longestPause, static_cast<double>(pause));
        m_ledger.balances.push_back(m_owned[Coins]);
    }
    return m_ledger;
}

// ---- Levels

void SimulatedPlayer::Play() {
    const PlayedLevel& level = m_levels[m_level++ % m_levels.size()];
    int attempt = 1;
    while (!TryToWin(level, attempt)) {
        ++attempt;
        m_streak.points = m_lava.points = 0;
    }
    Win(level, attempt == 1);
}

int SimulatedPlayer::UseBoosters(int difficulty) {
    const SoftCurrencyConfig& prices = m_configs.softCurrencyConfig;
    const BoosterConfig& packs = m_configs.boostersConfig;
    int saved = 0;
    const auto use = [&](const BoosterHabit& habit, int price, int inAPack) {
        // Buys boosters only if the player can still pay for more moves after that.
        if (m_owned[habit.type] < 1 && m_owned[Coins] >= price + prices.outOfMoves.price && Pay(price, "boosters")) {
            m_owned[habit.type] += inAPack;
        }
        if (m_owned[habit.type] < 1) return;
        --m_owned[habit.type];
        saved += habit.saves;
    };
    const std::pair<int, int> offers[] = {{prices.boosterPrices.boosterHint, packs.hintsPerCoins},
                                          {prices.boosterPrices.boosterUndo, packs.undoPerCoins},
                                          {prices.boosterPrices.boosterWildJoker, packs.wildJokerPerCoins}};
    for (size_t i = 0; i < std::size(BoosterHabits); ++i) {
        if (Happens(BoosterHabits[i].uses)) use(BoosterHabits[i], offers[i].first, offers[i].second);
    }
    if (Happens(StartersUsed[difficulty])) {
        use(StarterHabits[m_owned[Magnet] < m_owned[Hammer]], m_configs.starterBoosterConfig.boosters[0].coinCost, 1);
    }
    return saved;
}

bool SimulatedPlayer::TryToWin(const PlayedLevel& level, int attempt) {
    const SoftCurrencyConfig& prices = m_configs.softCurrencyConfig;
    const double practice = std::pow(MovesAfterALoss, std::min(attempt - 1, 3));
    const int needed = static_cast<int>(std::lround(level.needed[m_random() % level.needed.size()] * m_slowness * practice));
    m_movesLeft = level.movesLimit + UseBoosters(level.difficulty) - needed;
    if (Happens(PaidRestoresALevel)) Pay(prices.paidRestoreCost, "turning the waste over");
    if (m_movesLeft < 0) {
        ++m_ledger.losses;
        m_ledger.unpaidLosses += m_owned[Coins] < prices.outOfMoves.price;
        const int bought = m_configs.boostersConfig.amountMovesRevive;
        if (m_movesLeft + bought >= 0 && Happens(BuysMoreMoves) && Pay(prices.outOfMoves.price, "more moves")) {
            m_movesLeft += bought;
        }
    }
    return m_movesLeft >= 0 || attempt == MostAttempts;
}

void SimulatedPlayer::Win(const PlayedLevel& level, bool isFirstAttempt) {
    ++m_ledger.wins;
    const SoftCurrencyConfig& config = m_configs.softCurrencyConfig;
    const auto& multipliers = config.levelRewardMultiplier.multipliers;
    const auto multiplier = std::ranges::find(multipliers, level.difficulty, &LevelMultiplierConfig::levelType);
    Receive(Coins, std::ceil(config.levelReward * (multiplier == multipliers.end() ? 1 : multiplier->value)), "wins");
    Receive(Coins, std::max(m_movesLeft, 0) * config.extraMoveCost, "moves left");
    const Game::Core::StreakStage& stage = m_configs.inGameStreakConfig.streakStages.back();
    Receive(Coins, std::round(level.cards * GoodMovesACard / stage.streakAmount * stage.coins), "good moves");
    WinCrowns(level, isFirstAttempt);
    WinStreak();
    WinLavaQuest();
    WinPuzzle();
    WinDigging();
    WinRace();
    FillPiggyBank();
}

// ---- Events

bool SimulatedPlayer::Runs(const Game::Services::Time::Schedule& schedule, Progress& progress) const {
    using Hours = std::chrono::duration<double, std::ratio<3600>>;
    // The year 1 began on a Monday, so the remainder is the hour of the week.
    const double startHour = std::fmod(Hours(schedule.first.time_since_epoch() + Engine::YearOneTo1970).count(), Week);
    const double sinceFirstStart = m_hour - startHour + Week;
    if (std::fmod(sinceFirstStart, Week) >= Hours(schedule.duration).count()) return false;
    const int run = static_cast<int>(sinceFirstStart / Week);
    if (progress.run != run) progress = {.run = run};
    return true;
}

void SimulatedPlayer::WinCrowns(const PlayedLevel& level, bool isFirstAttempt) {
    const CascadeEventsConfig& config = m_configs.cascadeEventsConfig;
    for (const CascadeEventData& event : config.events) {
        Progress& crowns = m_crowns[event.id];
        if (!Runs(event.schedule.ToSchedule(), crowns)) continue;
        const double units = event.crowns.source == "completed_category"
                                 ? level.categories
                                 : config.goldCardsPerDifficulty[level.difficulty] * GoldenCardsUsed;
        crowns.points += units * event.crowns.crownsPerUnit * (isFirstAttempt ? event.multiplier.value : 1);
        while (crowns.stage < event.stages.size() && crowns.points >= event.stages[crowns.stage].crownsRequired) {
            const CascadeStageData& stage = event.stages[crowns.stage++];
            crowns.points -= stage.crownsRequired;
            Receive(std::span(&stage.reward, 1), "crowns");
        }
    }
}

void SimulatedPlayer::WinStreak() {
    const WinStreakConfig& config = m_configs.winStreakConfig;
    if (!Runs(config.ToSchedule(), m_streak) || m_streak.stage == config.winStreakAwards.size()) return;
    m_streak.points += config.winStreakKeyAmount;
    const WinStreakAward& award = config.winStreakAwards[m_streak.stage];
    if (m_streak.points < award.levelsWin) return;
    m_streak.points -= award.levelsWin;
    ++m_streak.stage;
    Receive(award.rewards, "win streak");
}

void SimulatedPlayer::WinLavaQuest() {
    const LavaQuestEventConfig& event = m_configs.lavaQuestsConfig.events.front();
    if (!Runs(event.schedule.ToSchedule(), m_lava)) return;
    if (++m_lava.points < event.maxSteps) return;
    m_lava.points = 0;
    const BotsAtFinalSettings rivals = event.stageSettings.front().botsAtFinal.value();
    const int winners = std::uniform_int_distribution(rivals.minAmount, rivals.maxAmount)(m_random) + 1;
    for (const auto& reward : event.rewards) Receive(reward.type, reward.amount / winners, "lava quest");
}

void SimulatedPlayer::WinPuzzle() {
    const PuzzleEventRemoteConfig& config = m_configs.puzzleEventConfig;
    if (!Runs(config.schedule.ToSchedule(), m_puzzle)) return;
    m_puzzle.points += config.tokensGainPerWin;
    const auto& pictures = config.galleryConfig.artworkConfigs;
    while (m_puzzle.stage < pictures.size()) {
        int price = 0;
        for (const ArtworkPartConfig& part : pictures[m_puzzle.stage].parts) price += part.price;
        if (m_puzzle.points < price) return;
        m_puzzle.points -= price;
        Receive(pictures[m_puzzle.stage++].award.rewards, "puzzle");
    }
}

void SimulatedPlayer::WinDigging() {
    const DiggingConfig& config = m_configs.diggingConfig;
    const int run = m_digging.run;
    if (!Runs(config.ToSchedule(), m_digging)) return;
    if (run != m_digging.run) m_digging.points = config.diggingTokenAmountStart;
    m_digging.points += config.diggingTokenAmountWin;
    while (m_digging.stage < std::size(SpadesForStage) && m_digging.points >= SpadesForStage[m_digging.stage]) {
        for (const NamedReward& reward : config.stageAwards[m_digging.stage].rewards) {
            if (reward.type == "DiggingToken") m_digging.points += reward.amount;
        }
        Receive(config.stageAwards[m_digging.stage++].rewards, "digging");
    }
}

void SimulatedPlayer::WinRace() {
    const WeekendRaceConfig& config = m_configs.raceConfig;
    if (!Runs(config.ToSchedule(), m_race)) return;
    const WeekendRaceStageConfig& stage = config.stages[m_race.stage];
    if (m_race.points == 0) {
        m_rivals.clear();
        for (const WeekendRaceBotParams& rival : stage.botParams) {
            m_rivals.push_back(m_hour +
                               std::uniform_real_distribution<>(rival.minTimeMinutes, rival.maxTimeMinutes)(m_random) / 60);
        }
    }
    if (++m_race.points < stage.levelsGoal) return;
    m_race.points = 0;
    const auto place = static_cast<size_t>(std::ranges::count_if(m_rivals, [&](double hour) { return hour < m_hour; }));
    if (place < stage.raceAwards.size()) Receive(stage.raceAwards[place].rewards, "race");
    m_race.stage = place == 0 ? std::min(m_race.stage + 1, config.stages.size() - 1) : 0;
}

void SimulatedPlayer::FillPiggyBank() {
    const PiggyTypeConfig& bank = m_configs.piggyBankConfig.piggyTypes.front();
    if (!Runs(m_configs.piggyBankConfig.schedule.front().ToSchedule(), m_piggyBank)) return;
    m_piggyBank.points += bank.piggyCoinsPerLevel;
    if (m_piggyBank.points < bank.minTargetCoins || m_piggyBank.stage > 0) return;
    m_piggyBank.stage = 1;
    ++m_ledger.piggyBanks;
}

// ---- Gifts and the town

void SimulatedPlayer::OpenDailyGift() {
    const DailyRewardsConfig& config = m_configs.dailyRewardsConfig;
    const auto& week = config.rewardsByWeek[m_gifts / 7 % config.rewardsByWeek.size()];
    Receive(week.rewardsByDay[m_gifts % 7].rewards, "daily gifts");
    ++m_gifts;
    const auto month = static_cast<size_t>(config.monthlyRewards.back().daysRequired);
    for (const SpecialRewardPack& gift : config.monthlyRewards) {
        if ((m_gifts - 1) % month + 1 == static_cast<size_t>(gift.daysRequired)) Receive(gift.rewards, "daily gifts");
    }
}

void SimulatedPlayer::OpenTreasure() {
    for (const TreasureAwardConfig& step : m_configs.endlessTreasureConfig.events.front().treasureAwards) {
        if (step.type != "free") return;
        Receive(step.rewards, "treasure");
    }
}

// Buys the cheapest building step that is unlocked, if the player has enough stars. Returns false if it buys nothing.
bool SimulatedPlayer::Build() {
    const auto& regions = m_configs.metaRegionBalanceConfigTable.configs;
    if (m_region == regions.size()) return false;
    const MetaRegionBalanceConfig& region = regions[m_region];
    const MetaRegionBalanceObjectConfig* chosen = nullptr;
    const auto next = [&](const auto& object) -> const auto& { return object.steps[m_built[object.objectId]]; };
    for (const auto& object : region.objects) {
        if (m_built[object.objectId] == object.steps.size() || next(object).costStars > m_owned[Stars]) continue;
        const bool isOpen = std::ranges::all_of(next(object).requires_, [&](const MetaRegionBalanceRequireConfig& other) {
            return m_built[other.objectId] >= static_cast<size_t>(other.step);
        });
        if (isOpen && (!chosen || next(object).costStars < next(*chosen).costStars)) chosen = &object;
    }
    if (!chosen) return false;

    const MetaRegionBalanceObjectStepConfig& step = next(*chosen);
    m_owned[Stars] -= step.costStars;
    ++m_built[chosen->objectId];
    const int before = std::exchange(m_experience, m_experience + step.rewardXp);
    for (const auto& reward : region.xpRewards) {
        if (before < reward.requiredXp && reward.requiredXp <= m_experience) Receive(reward.rewards, "town");
    }
    if (std::ranges::all_of(region.objects, [&](const auto& o) { return m_built[o.objectId] == o.steps.size(); })) {
        Receive(region.regionRewards, "town");
        m_ledger.regionDays.push_back(std::floor(m_hour / 24) + 1);
        ++m_region;
        m_built.clear();
        m_experience = 0;
    }
    return true;
}

// ---- Coins

bool SimulatedPlayer::Pay(int coins, const char* purpose) {
    if (m_owned[Coins] < coins) return false;
    m_owned[Coins] -= coins;
    m_ledger.coinsSpent[purpose] += coins;
    return true;
}

void SimulatedPlayer::Receive(RewardType type, double amount, const char* source) {
    m_owned[type] += amount;
    if (type == Coins) m_ledger.coinsEarned[source] += amount;
    if (type == Stars) m_ledger.stars += amount;
}

template <class Rewards>
void SimulatedPlayer::Receive(const Rewards& rewards, const char* source) {
    for (const auto& reward : rewards) {
        if constexpr (requires { reward.Type(); }) {
            Receive(reward.Type().value_or(None), reward.amount, source);
        } else {
            Receive(reward.type, reward.amount, source);
        }
    }
}

}
