#include "Tools/Levels/LevelDealer.h"

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/SimulationController.h"
#include "Game/Services/Content/Levels/LevelValidator.h"
#include "Tools/Levels/SimulatedPlayers.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Tools::Levels {

using namespace Game::Core::Levels;
using Game::Core::ContainerType;
using Game::Core::LogicDataContext;
using Game::Core::SimulationController;

namespace {

constexpr int HomeSlots = 4;
constexpr int PlayStacks = 4;
constexpr int Deals = 100;
constexpr size_t PlayedDeals = 40;
constexpr int People = 160;

struct Measures {
    // Share of the cards that lies on the play stacks.
    double onStacks;
    // The player gets at least this many times the solver's number of moves.
    double moves;
    // Share of players who should win the level at the first attempt.
    double winners;
};

Measures MeasuresOf(LevelDifficulty difficulty) {
    switch (difficulty) {
        case LevelDifficulty::Medium:
            return {.onStacks = 0.55, .moves = 1.25, .winners = 0.96};
        case LevelDifficulty::Hard1:
            return {.onStacks = 0.6, .moves = 1.05, .winners = 0.9};
        case LevelDifficulty::Hard2:
            return {.onStacks = 0.6, .moves = 1.05, .winners = 0.78};
        case LevelDifficulty::SuperHard:
            return {.onStacks = 0.66, .moves = 1.05, .winners = 0.65};
        default:
            return {.onStacks = 0.5, .moves = 1.4, .winners = 1};
    }
}

// ---- The cards

// Adds the two halves of a cut picture to the category, and the whole picture to the level.
void AddCutPicture(Level& level, Category& category, const WordData& whole) {
    WordData half = whole;
    half.puzzleId = static_cast<int32_t>(level.puzzleCards.size()) + 1;
    for (const char* part : {"1", "2"}) {
        half.wordId = whole.wordId + part;
        category.wordsData.push_back(half);
    }
    half.wordId = whole.wordId;
    level.puzzleCards.push_back(half);
}

Category ToCategory(const CategoryText& text, Level& level) {
    const auto number = static_cast<int32_t>(level.categories.size()) + 1;
    Category category{.id = number,
                      // In an ordered category, each card is placed on the one before it. The category card is the
                      // first.
                      .order = text.isOrdered ? 1 : 0,
                      .wordsRequired = static_cast<int32_t>(text.words.size()),
                      .categoryId = ToCard(text.name)};
    for (size_t i = 0; i < text.words.size(); ++i) {
        const WordText& word = text.words[i];
        const WordData data{.id = number * 100 + static_cast<int32_t>(i),
                            .order = text.isOrdered ? static_cast<int32_t>(i) + 2 : 0,
                            .wordId = ToCard(word.text),
                            .icon = word.isPicture};
        if (word.isCut) {
            AddCutPicture(level, category, data);
        } else {
            category.wordsData.push_back(data);
        }
    }
    return category;
}

std::vector<std::string> ToCards(const std::vector<std::string>& texts) {
    std::vector<std::string> cards;
    std::ranges::transform(texts, std::back_inserter(cards), ToCard);
    return cards;
}

std::vector<std::string> AllCards(const Level& level) {
    std::vector<std::string> cards;
    for (const Category& category : level.categories) {
        cards.push_back(category.categoryId);
        for (const WordData& word : category.wordsData) cards.push_back(word.wordId);
    }
    return cards;
}

// Puts the right number of cards into each stack and the stock. Table::Deal shuffles them later.
void LayOutByNumber(Level& level, double onStacks) {
    std::vector<std::string> cards = AllCards(level);
    const int count = static_cast<int>(std::lround(static_cast<double>(cards.size()) * onStacks));
    level.cardColumns.resize(PlayStacks);
    for (int i = 0; i < PlayStacks; ++i) {
        // If the cards cannot be divided evenly, the last stacks get one more than the first.
        const int height = (count + i) / PlayStacks;
        level.cardColumns[static_cast<size_t>(i)].cards.assign(cards.end() - height, cards.end());
        cards.resize(cards.size() - static_cast<size_t>(height));
    }
    level.stock = std::move(cards);
}

// ---- Simulated games

class Table {
public:
    Table(const Level& level, const LockerPattern* lockers) : m_level(Convert(level)), m_lockers(lockers) {
        m_context.levelData = &m_level;
    }

    void Deal(int seed) {
        if (const auto fault = LevelDataHandler::Shuffle(m_level, seed, LevelDataHandler::ShuffleIterations,
                                                         LevelDataHandler::CategoryPairs::AnyPlace)) {
            throw std::runtime_error(fault->text);
        }
        if (m_lockers && !LevelDataHandler::ApplyLockers(m_level, *m_lockers)) {
            throw std::runtime_error("the play stacks are too low for these lockers");
        }
    }

    // Plays the deal twice, because the solver switches to its other strategy after each game. If both strategies win,
    // returns the number of moves of the first one, PriorityStrategySystem. Otherwise returns 0.
    int PlayOut() {
        SimulationController solver(m_context);
        const auto careful = solver.TryToWinLevel();
        solver.Reset();
        return careful.isWon && solver.TryToWinLevel().isWon ? careful.stepsAmount : 0;
    }

    std::vector<int> SimulatePlayers(size_t tooMany, Habits habits = {}) {
        return Tools::Levels::SimulatePlayers(m_context, People, static_cast<int>(tooMany), habits);
    }

    void LayOut(Level& level) const {
        for (const CardDto& card : m_level.layout.allCards) {
            auto& pile = card.containerType == ContainerType::PlayStack
                             ? level.cardColumns[static_cast<size_t>(card.containerIdx)].cards
                             : level.stock;
            // In `level`, the open card of a pile comes first. In `m_level`, it comes last.
            pile[pile.size() - 1 - static_cast<size_t>(card.positionInContainer)] = card.cardID;
        }
    }

private:
    static LevelDto Convert(const Level& level) {
        auto converted = LevelDataHandler::Convert(level);
        if (const auto* fault = std::get_if<LevelFault>(&converted)) throw std::runtime_error(fault->text);
        return std::get<LevelDto>(std::move(converted));
    }

    LevelDto m_level;
    const LockerPattern* m_lockers;
    LogicDataContext m_context;
};

struct Deal {
    int steps;
    int seed;
    auto operator<=>(const Deal&) const = default;
};

// The seeds depend on the level's number, so that two levels with the same number of cards do not look alike.
std::vector<Deal> TryDeals(Table& table, int levelNumber) {
    std::vector<Deal> deals;
    for (int seed = levelNumber * Deals; seed < (levelNumber + 1) * Deals; ++seed) {
        table.Deal(seed);
        if (const int steps = table.PlayOut()) deals.push_back({steps, seed});
    }
    std::ranges::sort(deals);
    return deals;
}

// Lets simulated people play the deals that need about the usual number of moves. Chooses one in which few people get
// stuck or have to pay, and about as many win as the difficulty demands. Also chooses the number of moves, unless the text
// has one.
ChosenDeal ChooseDeal(Table& table, const LevelText& text, const Measures& measures) {
    const std::vector<Deal> deals = TryDeals(table, text.number);
    if (deals.empty()) throw std::runtime_error("no deal of this level can be won");
    const size_t played = std::min(PlayedDeals, deals.size());
    const auto wanted = static_cast<size_t>(std::lround(measures.winners * People));
    ChosenDeal best{};
    size_t leastOff = 3 * People + 1;
    // In easy and medium levels, nobody should have to pay for turning the stock over. In harder ones, this only holds for
    // people who overlook no moves.
    const Habits thrifty{.overlooksMoves = text.difficulty < LevelDifficulty::Hard1, .paysForTurns = false};
    for (const Deal& deal : std::span(deals).subspan((deals.size() - played) / 2, played)) {
        table.Deal(deal.seed);
        // If this many people get stuck, the deal is not better than the best one so far.
        const std::vector<int> needed = table.SimulatePlayers(leastOff);
        int moves = text.moves;
        if (moves == 0) {
            moves = static_cast<int>(std::ceil(deal.steps * measures.moves));
            if (needed.size() >= wanted) moves = std::max(moves, needed[wanted - 1]);
        }
        const auto winners = static_cast<size_t>(std::ranges::upper_bound(needed, moves) - needed.begin());
        const size_t stuck = 2 * People - needed.size() - table.SimulatePlayers(leastOff, thrifty).size();
        const size_t off = std::max(winners, wanted) - std::min(winners, wanted) + stuck;
        if (off < leastOff) {
            leastOff = off;
            best = {deal.seed, moves};
        }
    }
    return best;
}

const LockerPattern* FindLockers(const LevelText& text, std::span<const LockerPattern> patterns) {
    if (text.lockers == 0) return nullptr;
    if (static_cast<size_t>(text.lockers) > patterns.size()) {
        throw std::runtime_error("there is no locker pattern " + std::to_string(text.lockers));
    }
    return &patterns[static_cast<size_t>(text.lockers) - 1];
}

// Returns the number of moves that the solver needs.
int DealByChance(DealtLevel& dealt, const LevelText& text, const LockerPattern* lockers, const KeptDeals& keptDeals) {
    Level& level = dealt.level;
    const Measures measures = MeasuresOf(text.difficulty);
    LayOutByNumber(level, measures.onStacks);
    Table table(level, lockers);
    int steps = 0;
    dealt.key = KeyOf(text, lockers);
    if (const auto kept = keptDeals.find(dealt.key); kept != keptDeals.end()) {
        dealt.deal = kept->second;
        table.Deal(dealt.deal.seed);
        steps = table.PlayOut();
    }
    if (steps == 0 || steps > dealt.deal.moves) {
        dealt.deal = ChooseDeal(table, text, measures);
        table.Deal(dealt.deal.seed);
        steps = table.PlayOut();
    }
    table.LayOut(level);
    level.movesLimit = dealt.deal.moves;
    if (lockers) {
        level.lockersLevelSeed = dealt.deal.seed;
        level.lockerPattern = text.lockers - 1;
    }
    return steps;
}

// Returns the number of moves that the solver needs.
int LayOutAsWritten(Level& level, const LevelText& text) {
    for (const auto& stack : text.stacks) level.cardColumns.push_back({ToCards(stack)});
    level.stock = ToCards(text.stock);
    return Table(level, nullptr).PlayOut();
}

}

DealtLevel DealLevel(const LevelText& text, std::span<const LockerPattern> lockerPatterns, const KeptDeals& keptDeals) {
    try {
        DealtLevel dealt;
        Level& level = dealt.level;
        // `isRandom` stays false, so that the game uses the same deal after a restart. Only this deal was tested with
        // simulated people.
        level = {.levelId = text.number,
                 .slotsDefault = HomeSlots,
                 .movesLimit = text.moves,
                 .isStableMoves = true,
                 .tutorialType = text.isTutorial ? TutorialType::General : TutorialType::None,
                 .difficulty = text.difficulty};
        for (const CategoryText& category : text.categories) level.categories.push_back(ToCategory(category, level));

        if (!text.stacks.empty() && text.lockers != 0) {
            throw std::runtime_error("a level with its own stacks cannot have lockers");
        }
        const int steps = text.stacks.empty() ? DealByChance(dealt, text, FindLockers(text, lockerPatterns), keptDeals)
                                              : LayOutAsWritten(level, text);
        if (const auto errors = Game::Services::Levels::Validate(&level); !errors.empty()) {
            throw std::runtime_error(errors.front());
        }
        if (steps == 0 || steps > level.movesLimit) {
            throw std::runtime_error("the solver does not win the level in " + std::to_string(level.movesLimit) + " moves");
        }
        return dealt;
    } catch (const std::exception& error) {
        throw std::runtime_error(text.place + ": " + error.what());
    }
}

}
