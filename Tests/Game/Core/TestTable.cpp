#include "Tests/Game/Core/TestTable.h"

#include <gtest/gtest.h>

#include <cctype>

namespace Game::Core {

// ---- Reading

static std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    std::string part;
    for (char c : std::string(text) + separator) {
        if (c != separator) {
            part += c;
        } else if (!part.empty()) {
            parts.push_back(std::exchange(part, {}));
        }
    }
    return parts;
}

static LockerType ReadColour(char letter) {
    return letter == 'Y' ? LockerType::Yellow : letter == 'R' ? LockerType::Red : LockerType::Orange;
}

// Reads a card such as "?a1=2!Y2".
static Levels::CardDto ReadCard(std::string_view text, int number) {
    Levels::CardDto card{.id = number, .cardType = CardType::Word};
    bool isHidden = false;
    if (text.front() == '?') {
        isHidden = true;
        text.remove_prefix(1);
    }
    const size_t marks = std::min(text.find_first_of("=!'$"), text.size());
    card.cardID = text.substr(0, marks);
    for (size_t i = marks; i < text.size(); ++i) {
        const auto digit = [&text](size_t at) { return text[at] - '0'; };
        switch (text[i]) {
            case '=':
                card.order = digit(i + 1);
                break;
            case '$':
                card.goldenHealth = GoldenCardEntity::MaxHealth;
                break;
            case '!':
                card.lockerType = ReadColour(text[i + 1]);
                card.keyCount = digit(i + 2);
                break;
            case '\'':
                card.keyType = ReadColour(text[i + 1]);
                card.keyCount = digit(i + 2);
                break;
            default:
                break;
        }
    }
    const char letter = card.cardID.front();
    if (letter == '@') {
        card.cardType = CardType::Joker;
        card.cardID = "_joker_" + std::to_string(number);
    } else if (letter == '+') {
        card.cardType = CardType::Magnet;
        card.cardID = LogicWorld::MagnetID;
    } else if (letter == '%') {
        card.cardType = CardType::Hammer;
        card.cardID = LogicWorld::HammerID;
    } else {
        card.categoryID = static_cast<char>(std::toupper(letter));
        if (std::isupper(letter)) {
            card.cardType = CardType::Category;
            card.wordsRequired = std::exchange(card.order, 0);
        } else if (card.cardID[1] == '^' || card.cardID[1] == '_') {
            card.cardType = card.cardID[1] == '^' ? CardType::PuzzleTop : CardType::PuzzleBottom;
            card.puzzleId = letter - 'a' + 1;
        }
    }
    card.logicalState = isHidden ? CardState::Hidden : CardState::Available;
    return card;
}

static CardState StateAt(const Levels::CardDto& card, bool isLast) {
    using enum CardState;
    const bool isLocked = card.lockerType != LockerType::None;
    switch (card.containerType) {
        case ContainerType::Stock:
            return Stock;
        case ContainerType::Waste:
            return isLast ? Available | Above : Stock | Under;
        case ContainerType::Home:
            return isLast ? Above : Under;
        case ContainerType::PlayStack:
            break;
    }
    if (HasFlag(card.logicalState, Hidden)) {
        return isLocked ? Hidden | Locked : Hidden;
    }
    if (isLocked) {
        return Above | Locked;
    }
    return isLast ? Available | Above : Available | Under | PlayStack;
}

Levels::LevelDto ReadLevel(std::string_view layout, int movesLimit) {
    Levels::LevelDto level{
        .meta = {.levelId = 5}, .gameplay = {.movesLimit = movesLimit}, .stats = {.currentSteps = movesLimit}};
    std::vector<Levels::CardDto>& cards = level.layout.allCards;
    for (const std::string& pile : Split(layout, '|')) {
        const std::vector<std::string> words = Split(pile, ' ');
        const std::string& kind = words.front();
        const auto containerType = kind == "stock"   ? ContainerType::Stock
                                   : kind == "waste" ? ContainerType::Waste
                                   : kind == "home"  ? ContainerType::Home
                                                     : ContainerType::PlayStack;
        int containerIdx = 0;
        const auto height = static_cast<int32_t>(words.size()) - 1;
        if (containerType == ContainerType::Home) {
            containerIdx = level.gameplay.slotsDefault++;
        } else if (containerType == ContainerType::PlayStack) {
            containerIdx = static_cast<int>(level.layout.playStacksSize.size());
            level.layout.playStacksSize.push_back(height);
        } else if (containerType == ContainerType::Stock) {
            level.gameplay.stockSize = height;
        }
        for (int32_t i = 0; i < height; ++i) {
            Levels::CardDto card = ReadCard(words[i + 1], static_cast<int>(cards.size()));
            card.containerType = containerType;
            card.containerIdx = containerIdx;
            card.positionInContainer = i;
            card.logicalState = StateAt(card, i + 1 == height);
            if (card.cardType == CardType::PuzzleTop) {
                level.layout.puzzleCards.push_back(
                    {.puzzleId = card.puzzleId, .cardID = card.cardID.substr(0, 1) + "*", .cardType = CardType::Word});
            }
            cards.push_back(std::move(card));
        }
    }
    // The category cards come first, because every level lists a category before its words.
    std::ranges::sort(cards, {}, [](const auto& card) { return std::pair(card.cardType != CardType::Category, card.id); });
    for (Levels::CardDto& category : cards) {
        if (category.cardType != CardType::Category) {
            continue;
        }
        ++level.gameplay.totalCategories;
        if (category.wordsRequired == 0) {
            category.wordsRequired = static_cast<int32_t>(std::ranges::count_if(cards, [&category](const auto& card) {
                return card.categoryID == category.cardID &&
                       (card.cardType == CardType::Word || card.cardType == CardType::PuzzleTop);
            }));
        }
    }
    return level;
}

// ---- Writing

std::string TestTable::NameOf(CardHandle cardID) const {
    const LogicWorld& world = m_controller->World();
    const CardEntity& card = world.cardEntities[cardID];
    return card.IsJoker() ? "@" : card.IsMagnet() ? "+" : card.IsHammer() ? "%" : world.cardMap.IdOf(cardID);
}

static constexpr const char* ContainerNames[] = {"stock", "waste", "stack", "home"};

std::string TestTable::NameOf(ContainerHandle containerID) const {
    const ContainerEntity& container = m_controller->World().containerEntities[containerID];
    const bool isOneOfMany = containerID.index > LogicWorld::WasteID.index;
    return ContainerNames[static_cast<int>(container.containerType)] +
           (isOneOfMany ? std::to_string(container.containerIdx) : "");
}

std::string TestTable::Layout() const {
    using enum CardState;
    const LogicWorld& world = m_controller->World();
    std::string text;
    for (uint16_t i = 0; i < world.containerEntities.Length(); ++i) {
        const ContainerEntity& container = world.containerEntities[i];
        text += (i > 0 ? " | " : "") + std::string(ContainerNames[static_cast<int>(container.containerType)]);
        for (size_t position = 0; position < container.cardList.size(); ++position) {
            const CardHandle cardID = container.cardList[position];
            const CardEntity& card = world.cardEntities[cardID];
            EXPECT_EQ(card.containerID, ContainerHandle{i}) << NameOf(cardID);
            EXPECT_EQ(card.containerType, container.containerType) << NameOf(cardID);
            EXPECT_EQ(card.positionInContainer, position) << NameOf(cardID);
            text += " ";
            if (container.containerType == ContainerType::PlayStack) {
                text += card.HasFlag(Hidden) ? "?" : card.HasFlag(Available) || card.HasFlag(Locked) ? "" : "~";
            }
            text += NameOf(cardID);
            if (card.HasFlag(Locked)) {
                text += "!";
            }
        }
    }
    return text;
}

// ---- Playing

CardHandle TestTable::Card(std::string_view name) const {
    const LogicWorld& world = m_controller->World();
    for (uint16_t i = 0; i < world.cardEntities.Length(); ++i) {
        // Used jokers stay in the list as invisible cards.
        if (NameOf(CardHandle{i}) == name && (name != "@" || world.cardEntities[i].logicalState != CardState::Invisible)) {
            return {i};
        }
    }
    ADD_FAILURE() << "no card " << name;
    return {};
}

ContainerHandle TestTable::Container(std::string_view name) const {
    for (uint16_t i = 0; i < m_controller->World().containerEntities.Length(); ++i) {
        if (NameOf(ContainerHandle{i}) == name) {
            return {i};
        }
    }
    ADD_FAILURE() << "no container " << name;
    return {};
}

std::string TestTable::Play(std::string_view request) {
    const std::vector<std::string> words = Split(request, ' ');
    if (request == "deal") {
        Post(CardEvent::OnStock, CardEventData::Move({}, LogicWorld::StockID, LogicWorld::WasteID));
    } else if (request == "restore") {
        Post(CardEvent::OnRestoreStockRequest, CardEventData::Move({}, LogicWorld::WasteID, LogicWorld::StockID));
    } else if (request == "undo") {
        Post(CardEvent::OnUseUndoRequest, {});
    } else if (request == "hint") {
        Post(CardEvent::OnUseHintRequest, {});
    } else if (words[0] == "joker") {
        Post(CardEvent::OnActivateJokerRequest, {.targetContainerID = Container(words[2])});
    } else {
        const CardHandle cardID = Card(words[0]);
        Post(CardEvent::OnCardPlaceRequest,
             CardEventData::Move(cardID, World().cardEntities[cardID].containerID, Container(words[2])));
    }
    return RunFrame();
}

std::string TestTable::RunFrame() {
    m_events.clear();
    m_controller->Update();
    m_controller->Update();
    std::string text;
    for (const std::string& event : m_events) {
        text += (text.empty() ? "" : ", ") + event;
    }
    return text;
}

class TestTable::Recorder : public CoreSystem {
public:
    explicit Recorder(TestTable& table) : m_table(table) {}

    void Initialize() override {}
    void ProcessQueue() override {
        for (const auto& [event, payload] : m_table.World().cardSwapEventQueue) {
            Write(Describe(event, payload));
        }
        for (const auto& [event, payload] : m_table.World().gameplayStateSwapEventQueue) {
            Write(event == GameplayState::Win                   ? "won"
                  : event != GameplayState::Lose                ? ""
                  : payload.loseReason == LoseReason::StepsOver ? "lost: out of moves"
                                                                : "lost: no possible move");
        }
        for (const auto& [event, payload] : m_table.World().lockerSwapEventQueue) {
            Write(payload.isLockerOpened ? "key, opened" : "key");
        }
        for (const auto& [event, payload] : m_table.World().goldenCardSwapEventQueue) {
            static constexpr const char* events[] = {"bonus", "health ", "one left", "destroyed", "appeared"};
            const bool isDecrease = event == GoldenCardEvent::OnGoldenCardHealthDecreased;
            Write(m_table.NameOf(payload.cardID) + " " + events[static_cast<int>(event)] +
                  (isDecrease ? std::to_string(payload.health) : ""));
        }
    }

private:
    std::string Describe(CardEvent event, const CardEventData& data) const {
        const std::string card = m_table.NameOf(data.cardID);
        switch (event) {
            case CardEvent::OnCardPlaced:
                if (!data.isActionSuccessful) {
                    return "refused " + card;
                }
                if (data.activatedCardType == ActivatedCardType::Puzzle) {
                    return "joined " + card;
                }
                return (data.isStarterBoosterFollowUp ? "pulled " : "placed ") + card;
            case CardEvent::OnCategoryCompleted:
                return "completed " + card;
            case CardEvent::OnStockRestored:
                return data.isActionSuccessful ? "restored" : "nothing to restore";
            case CardEvent::OnUseUndo:
                return data.isActionSuccessful ? "undone" : "nothing to undo";
            case CardEvent::OnUseHint:
                return data.isActionSuccessful ? "hint " + card + " > " + m_table.NameOf(data.targetContainerID) : "no hint";
            case CardEvent::OnInGameStreakChanged: {
                static constexpr const char* actions[] = {"", "streak", "streak broken", "streak undone"};
                return std::string(actions[static_cast<int>(data.inGameStreakActionType)]) +
                       (data.isInGameStreakTierCompleted ? " stage" : "") + (data.isInGameStreakCycled ? " again" : "") +
                       (data.isInGameStreakTierUndone ? " stage" : "");
            }
            default:
                return "";
        }
    }

    void Write(std::string text) {
        if (!text.empty()) {
            m_table.m_events.push_back(std::move(text));
        }
    }

    TestTable& m_table;
};

void TestTable::CreateObservableSystems(SystemList& observableSystems, const GameplayWorlds&) {
    observableSystems.push_back(std::make_unique<Recorder>(*this));
}

TestTable::TestTable(std::string_view layout, Options options) : TestTable(ReadLevel(layout, options.movesLimit), options) {}

TestTable::TestTable(Levels::LevelDto level, Options options) : m_level(std::move(level)) {
    m_services->boosters = options.boosters;
    m_services->magnetSearchSequence = options.magnetSearchSequence;
    m_services->savedStreak = options.savedStreak;
    m_context = {.levelData = &m_level,
                 .log = options.log,
                 .currentLevel = 9,
                 .inGameStreakConfig = options.streak,
                 .isCascadeEventAvailable = options.isCascadeEventAvailable,
                 .starterBoosterService = m_services.get(),
                 .levelSaveProgressService = m_services.get()};
    m_controller = std::make_unique<CoreGameplayController>(m_context, this);
    m_controller->Initialize();
}

TestTable::~TestTable() = default;

}
