#include "Game/Gallery/Workbench/MoveScene.h"

#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/TouchPlayer.h"

namespace Game::Gallery::inline Workbench {

using Core::CardState;
using Core::CardType;
using Core::ContainerType;
using Core::operator|;

namespace {

struct Word {
    const char* word;
    const char* category;  // null for a category card
};

struct Pile {
    ContainerType type;
    int index;
    int hidden;
    std::vector<Word> cards;
};

const Pile Piles[] = {
    {ContainerType::Stock, 0, 0, {{"ROSE", "FLOWERS"}, {"VIOLIN", "INSTRUMENTS"}, {"PEAR", "FRUIT"}}},
    {ContainerType::Home, 0, 0, {{"FRUIT", nullptr}, {"APPLE", "FRUIT"}}},
    {ContainerType::PlayStack, 0, 2, {{"TULIP", "FLOWERS"}, {"LILY", "FLOWERS"}, {"CELLO", "INSTRUMENTS"}}},
    {ContainerType::PlayStack,
     1,
     3,
     {{"DAISY", "FLOWERS"},
      {"FLOWERS", nullptr},
      {"INSTRUMENTS", nullptr},
      {"DRUM", "INSTRUMENTS"},
      {"TRUMPET", "INSTRUMENTS"},
      {"HARP", "INSTRUMENTS"}}},
    {ContainerType::PlayStack, 2, 2, {{"KING", "ROYAL"}, {"QUEEN", "ROYAL"}, {"ROYAL", nullptr}}},
    {ContainerType::PlayStack, 3, 1, {{"PRINCE", "ROYAL"}, {"BANANA", "FRUIT"}}},
};

CardState StateIn(const Pile& pile, int position, bool isLast) {
    if (pile.type == ContainerType::Stock) return CardState::Stock;
    if (pile.type == ContainerType::Home) return isLast ? CardState::Above : CardState::Under;
    if (position < pile.hidden) return CardState::Hidden;
    return isLast ? CardState::Available | CardState::Above : CardState::Available | CardState::Under | CardState::PlayStack;
}

Core::Levels::LevelDto MakeLevel() {
    Core::Levels::LevelDto level{.meta = {.levelId = 1}, .gameplay = {.slotsDefault = 4, .movesLimit = 40}};
    level.stats.currentSteps = level.gameplay.movesLimit;
    auto& cards = level.layout.allCards;
    for (const Pile& pile : Piles) {
        const int count = static_cast<int>(pile.cards.size());
        if (pile.type == ContainerType::PlayStack) level.layout.playStacksSize.push_back(count);
        for (int position = 0; position < count; ++position) {
            const auto& [word, category] = pile.cards[static_cast<size_t>(position)];
            cards.push_back({.id = static_cast<int32_t>(cards.size()),
                             .cardID = word,
                             .categoryID = category ? category : word,
                             .positionInContainer = position,
                             .containerIdx = pile.index,
                             .cardType = category ? CardType::Word : CardType::Category,
                             .containerType = pile.type,
                             .logicalState = StateIn(pile, position, position + 1 == count)});
        }
    }
    std::ranges::stable_sort(cards, {}, [](const auto& card) { return card.cardType != CardType::Category; });
    for (auto& category : cards) {
        if (category.cardType != CardType::Category) break;
        ++level.gameplay.totalCategories;
        category.wordsRequired =
            static_cast<int32_t>(std::ranges::count(cards, category.cardID, &Core::Levels::CardDto::categoryID)) - 1;
    }
    return level;
}

struct NoPictures : Engine::ISpriteSource {
    const Engine::Drawing::Sprite* FindSprite(std::string_view) const override { return nullptr; }
};

struct Step {
    std::string_view card;  // a card's word, "stock" or "undo"
    ContainerType target = ContainerType::Stock;
    int index = 0;
};

constexpr Step Steps[] = {
    {"DRUM", ContainerType::PlayStack, 3},  // not allowed, so the card returns
    {"DRUM", ContainerType::PlayStack, 0},
    {"BANANA", ContainerType::Home, 0},
    {"ROYAL", ContainerType::Home, 1},
    {"stock"},
    {"PEAR", ContainerType::Home, 0},
    {"stock"},
    {"stock"},
    {"stock"},  // turns the waste over
    {"stock"},
    {"undo"},
};

class MovingTable {
public:
    MovingTable(Engine::Application& application, Board::Look look)
        : m_level(application, m_audio, MakeLevel(), std::make_shared<NoPictures>(), look),
          m_player(application.touches, m_level.Board(), m_level.Rules().World()),
          m_update(application.frame.OnPhase(Engine::FramePhase::EarlyUpdate, [&] { PlayOn(application.frame.Delta()); })) {}

private:
    void PlayOn(double seconds) {
        if (!m_player.Advance(seconds) || m_next == std::size(Steps)) return;
        const Step& step = Steps[m_next++];
        if (step.card == "undo") return m_level.Window().OnUndoUsed.Fire();
        const Core::LogicWorld& world = m_level.Rules().World();
        Core::MoveData move{.moveType = Core::MoveType::StockCard};
        if (step.card != "stock") {
            move = {.cardID = *world.cardMap.Find(step.card),
                    .targetContainerID = *world.FindContainer(step.target, step.index)};
        }
        m_player.Begin(move, {.drag = 0.9, .pause = m_next == 1 ? 1.4 : 0.7});
    }

    Engine::Sound::Mixer m_mixer;
    Services::Audio::AudioSourceManager m_audio{m_mixer};
    SingleLevel::LevelInPlay m_level;
    SingleLevel::TouchPlayer m_player;
    size_t m_next = 0;
    Engine::Subscription m_update;
};

}

Scene MoveScene(std::string name, Board::Look look) {
    return {std::move(name),
            [look](Engine::Application& application) -> std::shared_ptr<void> {
                return std::make_shared<MovingTable>(application, look);
            },
            "Moves of several kinds on a small table"};
}

}
