/*
 * Turns a level as its file describes it into the LevelDto that is played, and deals its cards
 * again from a seed. Convert and ConvertToTesting check the level with FindFault, let MakeLevel
 * build everything but the positions, and then place the cards. Shuffle and ApplyLockers change an
 * existing LevelDto, and both finish their checks before the first change, so a refused level
 * stays as it was. Shuffle clears keys and lockers from the cards it deals, so lockers must be
 * applied after it.
 */
#include "Game/Core/Levels/LevelDataHandler.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace Game::Core::Levels::LevelDataHandler {

using enum CardState;

static constexpr size_t MaxPileSize = 255;  // dealing stores stock positions and stack indices in one byte
// Saved games store puzzle ids and orders in one byte. The same limit is used for the number of home slots.
static constexpr int32_t MaxSavedNumber = 255;
static constexpr size_t MaxCards = 10'000;

// ---- Converting a level file

static std::optional<LevelFault> FindFault(const Level& level) {
    const auto fault = [&level](std::string text) {
        return LevelFault{"Level " + std::to_string(level.levelId) + ": " + std::move(text)};
    };
    const auto isSavedNumber = [](int32_t number) { return number >= 0 && number <= MaxSavedNumber; };

    // Each number is checked before the sum, so the addition cannot overflow. 200 and 100 pass one
    // by one, but their sum of 300 is refused.
    if (!isSavedNumber(level.slotsDefault) || !isSavedNumber(level.slotsRewarded) ||
        level.slotsDefault + level.slotsRewarded > MaxSavedNumber) {
        return fault("the number of home slots is out of range");
    }
    if (level.stock.size() > MaxPileSize) {
        return fault("the stock has more than 255 cards");
    }
    if (level.cardColumns.size() > MaxPileSize ||
        std::ranges::any_of(level.cardColumns, [](const auto& column) { return column.cards.size() > MaxPileSize; })) {
        return fault("there are more than 255 columns, or more than 255 cards in one");
    }
    // Puzzle words and categories become cards as well, so they count towards the limit together
    // with the words of the categories.
    size_t cardsCount = level.puzzleCards.size() + level.categories.size();
    const auto findWordFault = [&](const std::vector<WordData>& words) -> std::optional<LevelFault> {
        for (const WordData& word : words) {
            // GetCardType reads the last character of the id, which an empty string does not have.
            if (word.wordId.empty()) {
                return fault("a word has no id");
            }
            if (!isSavedNumber(word.puzzleId) || !isSavedNumber(word.order)) {
                return fault("the puzzle id or order of \"" + word.wordId + "\" is out of range");
            }
        }
        return std::nullopt;
    };
    for (const Category& category : level.categories) {
        if (category.categoryId.empty()) {
            return fault("a category has no id");
        }
        if (!isSavedNumber(category.order)) {
            return fault("the order of \"" + category.categoryId + "\" is out of range");
        }
        if (auto found = findWordFault(category.wordsData)) {
            return found;
        }
        cardsCount += category.wordsData.size();
    }
    if (cardsCount > MaxCards) {
        return fault("there are too many cards");
    }
    return findWordFault(level.puzzleCards);
}

// Relies on FindFault having refused empty ids. With a puzzle id, "sunflower1" is a top half and
// "sunflower2" a bottom half.
static CardType GetCardType(const WordData& word) {
    if (word.puzzleId < 1) {
        return CardType::Word;
    }
    return word.wordId.back() == '1' ? CardType::PuzzleTop : CardType::PuzzleBottom;
}

// Leaves categoryID and the place of the card for the caller to set. The type is a parameter
// because a whole puzzle word has a puzzle id too, and GetCardType would take it for a half.
static CardDto MakeWordCard(const WordData& word, CardType cardType) {
    return {.id = word.id,
            .puzzleId = word.puzzleId,
            .order = word.order,
            .cardID = word.wordId,
            .icon = word.icon,
            .cardType = cardType};
}

// Converts everything except the positions of the cards.
static LevelDto MakeLevel(const Level& level) {
    LevelDto result{
        .meta = {.levelId = level.levelId,
                 .bundleHash = level.bundleHash,
                 .paywallLevelSeed = level.paywallLevelSeed,
                 .lockersLevelSeed = level.lockersLevelSeed,
                 .lockerPattern = level.lockerPattern,
                 .tutorialType = level.tutorialType,
                 .isRandom = level.isRandom},
        .gameplay = {.slotsDefault = level.slotsDefault,
                     .slotsRewarded = level.slotsRewarded,
                     .totalCategories = static_cast<int32_t>(level.categories.size()),
                     .stockSize = static_cast<int32_t>(level.stock.size()),
                     .movesLimit = level.movesLimit,
                     .accuracy = level.accuracy,
                     .penalty = level.penalty,
                     .isStableMoves = level.isStableMoves,
                     .difficulty = level.difficulty},
        .stats = {.currentSteps = GetStepsLimit(level.isStableMoves, level.movesLimit, level.penalty)},
    };
    // Whole puzzle words are kept apart from allCards, so neither the layout of the file nor a
    // deal gives them a place.
    for (const WordData& word : level.puzzleCards) {
        result.layout.puzzleCards.push_back(MakeWordCard(word, CardType::Word));
    }
    // CardLogicSystem needs the category card when it creates a word. So each category card comes before its words.
    for (const Category& category : level.categories) {
        // Replaces a required number below 1: a category with 8 words and wordsRequired 0 needs
        // all 8.
        const auto wordsCount = static_cast<int32_t>(category.wordsData.size());
        result.layout.allCards.push_back({.id = category.id,
                                          .order = category.order,
                                          .cardID = category.categoryId,
                                          .categoryID = category.categoryId,
                                          .icon = category.icon,
                                          .wordsRequired = category.wordsRequired >= 1 ? category.wordsRequired : wordsCount,
                                          .cardType = CardType::Category});
        for (const WordData& word : category.wordsData) {
            CardDto card = MakeWordCard(word, GetCardType(word));
            // Links the word to its category card, which carries the same categoryID.
            // PlaceCategoryPairOnStack finds matching words by it.
            card.categoryID = category.categoryId;
            result.layout.allCards.push_back(std::move(card));
        }
    }
    for (const CardColumn& column : level.cardColumns) {
        result.layout.playStacksSize.push_back(static_cast<int32_t>(column.cards.size()));
    }
    return result;
}

// The last position is the top of the stack. The cards below it start hidden, and a single card is
// available at once.
static CardState ComputeInitialPlayStackCardState(bool isLast) { return isLast ? Available | Above : Hidden; }

std::variant<LevelDto, LevelFault> Convert(const Level& level) {
    if (auto fault = FindFault(level)) {
        return *std::move(fault);
    }
    LevelDto result = MakeLevel(level);
    // The top card comes first in the file, but last in the container.
    const auto layOut = [&result](const std::vector<std::string>& cardIDs, auto place) {
        // For the ids A, B, C, position 0 gets C and position 2 gets A, which is therefore the
        // last card of the container.
        const size_t count = cardIDs.size();
        for (size_t position = 0; position < count; ++position) {
            // An id without a card is skipped. Its position stays empty, and the other cards keep
            // theirs.
            const auto card = std::ranges::find(result.layout.allCards, cardIDs[count - 1 - position], &CardDto::cardID);
            if (card != result.layout.allCards.end()) {
                card->positionInContainer = static_cast<int32_t>(position);
                place(*card, position + 1 == count);
            }
        }
    };
    for (size_t i = 0; i < level.cardColumns.size(); ++i) {
        layOut(level.cardColumns[i].cards, [i](CardDto& card, bool isLast) {
            card.containerType = ContainerType::PlayStack;
            card.containerIdx = static_cast<int32_t>(i);
            card.logicalState = ComputeInitialPlayStackCardState(isLast);
        });
    }
    // The first card to be drawn ends up at the highest position. Stock cards share one state, so
    // it does not matter here which one is last.
    layOut(level.stock, [](CardDto& card, bool) {
        card.containerType = ContainerType::Stock;
        card.logicalState = Stock;
    });
    return result;
}

// Puts every card into the stock in the order of allCards, so each category card is directly
// followed by its words. The stock and column lists of the file are checked but do not place any
// cards.
std::variant<LevelDto, LevelFault> ConvertToTesting(const Level& level) {
    if (auto fault = FindFault(level)) {
        return *std::move(fault);
    }
    LevelDto result = MakeLevel(level);
    // MakeLevel took the size from the stock list of the file, which no longer fits. The new size
    // may exceed 255, because FindFault limits only that list.
    result.gameplay.stockSize = static_cast<int32_t>(result.layout.allCards.size());
    for (int32_t i = 0; i < result.gameplay.stockSize; ++i) {
        CardDto& card = result.layout.allCards[i];
        card.positionInContainer = i;
        card.containerType = ContainerType::Stock;
        card.logicalState = Stock;
    }
    return result;
}

// A negative limit is returned unchanged. With stable moves, a limit of 30 and a penalty of 10
// give 30 + 3 = 33; without them the penalty has no effect. A limit of 0 becomes 1.
int32_t GetStepsLimit(bool isStableMoves, int32_t movesLimit, int32_t penalty) {
    if (movesLimit < 0) {
        return movesLimit;
    }
    const float extra = isStableMoves ? static_cast<float>(movesLimit) * static_cast<float>(penalty) / 100.0f : 0.0f;
    // The clamp must come before the cast, because converting a floating-point number that does
    // not fit into int32_t is undefined.
    return static_cast<int32_t>(std::clamp<double>(movesLimit + std::round(extra), 1, MaxMovesLimit));
}

// ---- Lockers

static bool IsLockerColour(int32_t number) {
    return number == static_cast<int32_t>(LockerType::Yellow) || number == static_cast<int32_t>(LockerType::Red) ||
           number == static_cast<int32_t>(LockerType::Orange);
}

// Places are looked up by play stack and position, so the cards must already be where the player
// will find them. Returns false if a colour is unknown or a place has no card.
bool ApplyLockers(LevelDto& level, const LockerPattern& pattern) {
    const auto findCard = [&level](const PatternElement& place) -> CardDto* {
        const auto card = std::ranges::find_if(level.layout.allCards, [&place](const CardDto& dto) {
            return dto.containerType == ContainerType::PlayStack && dto.containerIdx == place.container &&
                   dto.positionInContainer == place.position;
        });
        return card == level.layout.allCards.end() ? nullptr : &*card;
    };
    const auto isSound = [&findCard](const LockerData& locker) {
        return IsLockerColour(locker.lockerType) && findCard(locker.locker) && std::ranges::all_of(locker.keys, findCard);
    };
    // The whole pattern is checked before anything changes. This also allows the loop below to use
    // the results of findCard without testing for null.
    if (!std::ranges::all_of(pattern.lockers, isSound)) {
        return false;
    }
    for (const LockerData& locker : pattern.lockers) {
        const auto colour = static_cast<LockerType>(locker.lockerType);
        CardDto& lockedCard = *findCard(locker.locker);
        // Only Available is taken away. A top card goes from Available and Above to Above and
        // Locked, while a hidden card stays hidden and becomes locked as well.
        lockedCard.logicalState = (lockedCard.logicalState & ~Available) | Locked;
        lockedCard.keysCollected = 0;
        lockedCard.lockerType = colour;
        lockedCard.keyCount = locker.locker.keyCount;
        for (const PatternElement& key : locker.keys) {
            CardDto& keyCard = *findCard(key);
            keyCard.keyCount = key.keyCount;
            keyCard.keyType = colour;
        }
    }
    return true;
}

// ---- Dealing

namespace {

// The position within a play stack is not stored, because Shuffle works it out while it deals. One
// byte is enough for the index, since FindDealFault limits the stock and the number of stacks to
// 255.
struct CardPlace {
    ContainerType containerType;
    uint8_t index;  // position in the stock, or number of the play stack
};

bool IsHalfOfPuzzle(const CardDto& card) {
    return card.cardType == CardType::PuzzleTop || card.cardType == CardType::PuzzleBottom;
}

// Sets the state together with the place, since whether a card is available depends on its being
// the top one.
void PutOnPlayStack(CardDto& card, int32_t stack, int32_t position, int32_t stackSize) {
    card.containerType = ContainerType::PlayStack;
    card.containerIdx = stack;
    card.positionInContainer = position;
    card.logicalState = ComputeInitialPlayStackCardState(position + 1 >= stackSize);
}

void PutInStock(CardDto& card, int32_t position) {
    card.containerType = ContainerType::Stock;
    // Removes the stack number that a card from a play stack still carries.
    card.containerIdx = 0;
    card.positionInContainer = position;
    card.logicalState = Stock;
}

// The first card must be in the stock and the second on a play stack. Each takes over the place of
// the other and gets the state that belongs there. Keys and lockers are not exchanged.
void SwapCards(CardDto& stockCard, CardDto& playStackCard, int32_t stackSize) {
    // Must be read first, because PutOnPlayStack overwrites it.
    const int32_t stockPosition = stockCard.positionInContainer;
    PutOnPlayStack(stockCard, playStackCard.containerIdx, playStackCard.positionInContainer, stackSize);
    PutInStock(playStackCard, stockPosition);
}

// A stock of 2 and stacks of 1 and 2 cards give stock 0, stock 1, stack 0, stack 1, stack 1.
// Changing this order would change the deal that belongs to a seed.
std::vector<CardPlace> MakePlaces(const LevelDto& level) {
    std::vector<CardPlace> places;
    places.reserve(level.layout.allCards.size());
    for (int32_t i = 0; i < level.gameplay.stockSize; ++i) {
        places.push_back({ContainerType::Stock, static_cast<uint8_t>(i)});
    }
    for (size_t stack = 0; stack < level.layout.playStacksSize.size(); ++stack) {
        places.insert(places.end(), level.layout.playStacksSize[stack],
                      {ContainerType::PlayStack, static_cast<uint8_t>(stack)});
    }
    return places;
}

// Swaps puzzle halves in the stock with other cards on the play stacks, until the play stacks have at least as many
// puzzle halves as the stock.
void DistributePuzzleCards(LevelDto& level, EmbeddedRandom& random) {
    // Returns before any random number is drawn, so a level without puzzle words goes on to the
    // category pairs with the sequence untouched.
    if (level.layout.puzzleCards.empty()) {
        return;
    }
    int halvesOnPlayStacks = 0;
    std::vector<CardDto*> halvesInStock;
    std::vector<CardDto*> othersOnPlayStacks;
    for (CardDto& card : level.layout.allCards) {
        const bool isOnPlayStack = card.containerType == ContainerType::PlayStack;
        if (!IsHalfOfPuzzle(card)) {
            if (isOnPlayStack) {
                othersOnPlayStacks.push_back(&card);
            }
        } else if (isOnPlayStack) {
            ++halvesOnPlayStacks;
        } else if (card.containerType == ContainerType::Stock) {
            halvesInStock.push_back(&card);
        }
    }
    const int inStock = static_cast<int>(halvesInStock.size());
    // Half of all puzzle halves, rounded up, minus those already on the stacks. With 5 in the
    // stock and 2 on the stacks, this is (7 + 1) / 2 - 2 = 2, which leads to 3 and 4. The result
    // is 0 or negative if the stacks have enough.
    const int wanted = (inStock + halvesOnPlayStacks + 1) / 2 - halvesOnPlayStacks;
    if (wanted <= 0 || halvesInStock.empty() || othersOnPlayStacks.empty()) {
        return;
    }
    const int moved = std::min({wanted, inStock, static_cast<int>(othersOnPlayStacks.size())});
    // Mixing both lists makes their first entries a random choice. The order of the two calls
    // matters, because both draw from the same sequence. The prefix Levels selects the shuffle for
    // lists instead of the one for levels below.
    Levels::Shuffle(othersOnPlayStacks, random, 1);
    Levels::Shuffle(halvesInStock, random, 1);
    for (int i = 0; i < moved; ++i) {
        // The pointers stay valid, because a swap changes the fields of two cards and does not
        // move them within allCards.
        SwapCards(*halvesInStock[i], *othersOnPlayStacks[i],
                  level.layout.playStacksSize[othersOnPlayStacks[i]->containerIdx]);
    }
}

void SwapInto(LevelDto& level, CardDto& stockCard, int32_t stack, int32_t position) {
    const auto present = std::ranges::find_if(level.layout.allCards, [stack, position](const CardDto& card) {
        return card.containerType == ContainerType::PlayStack && card.containerIdx == stack &&
               card.positionInContainer == position;
    });
    // Without a card at this place nothing happens, for example at position 1 of a stack with one
    // card.
    if (present != level.layout.allCards.end()) {
        SwapCards(stockCard, *present, level.layout.playStacksSize[stack]);
    }
}

// Puts the first category card found in the stock at the bottom of the stack and one of its words
// directly above it. Without a category card in the stock, the stack stays unchanged.
void PlaceCategoryPairOnStack(LevelDto& level, int32_t stack) {
    auto& cards = level.layout.allCards;
    const auto category = std::ranges::find_if(cards, [](const CardDto& card) {
        return card.cardType == CardType::Category && card.containerType == ContainerType::Stock;
    });
    if (category == cards.end()) {
        return;
    }
    SwapInto(level, *category, stack, 0);
    // This search must follow the first swap. The card that has just left the bottom of the stack
    // is in the stock now, and may itself be the word that is chosen.
    const auto word = std::ranges::find_if(cards, [&category](const CardDto& card) {
        return (card.cardType == CardType::Word || IsHalfOfPuzzle(card)) && card.containerType == ContainerType::Stock &&
               card.categoryID == category->categoryID;
    });
    if (word != cards.end()) {
        SwapInto(level, *word, stack, 1);
    }
}

constexpr size_t StacksWithCategoryPairs = 3;

void PlaceCategoryPairsOnUniqueStacks(LevelDto& level, EmbeddedRandom& random) {
    const auto stacksCount = static_cast<int32_t>(level.layout.playStacksSize.size());
    std::vector<int32_t> chosen;
    // Ends only if there are at least three stacks, which FindDealFault ensures for this kind of
    // deal. A stack drawn twice is drawn again, so the number of random numbers used depends on
    // the seed.
    while (chosen.size() < StacksWithCategoryPairs) {
        const int32_t stack = random.Next(stacksCount);
        if (std::ranges::find(chosen, stack) == chosen.end()) {
            // The stack counts as chosen even if no pair could be put there. Otherwise a stock
            // without category cards would keep the loop running.
            chosen.push_back(stack);
            PlaceCategoryPairOnStack(level, stack);
        }
    }
}

std::optional<LevelFault> FindDealFault(const LevelDto& level, CategoryPairs categoryPairs) {
    const auto fault = [&level](std::string_view text) {
        return LevelFault{"Level " + std::to_string(level.meta.levelId) + " cannot be dealt: " + std::string(text)};
    };
    const auto& sizes = level.layout.playStacksSize;
    const auto isPileTooLarge = [](int32_t size) { return size < 0 || size > static_cast<int32_t>(MaxPileSize); };
    // Negative sizes must be refused before the sum below, where converting them to size_t would
    // give huge numbers.
    if (isPileTooLarge(level.gameplay.stockSize) || sizes.size() > MaxPileSize ||
        std::ranges::any_of(sizes, isPileTooLarge)) {
        return fault("the sizes of its stock and play stacks are out of range");
    }
    if (categoryPairs == CategoryPairs::AtTheBottom && sizes.size() < StacksWithCategoryPairs) {
        return fault("it has fewer than three play stacks");
    }
    const auto& cards = level.layout.allCards;
    const auto placesCount = std::accumulate(sizes.begin(), sizes.end(), static_cast<size_t>(level.gameplay.stockSize));
    // Cards beyond the last place are not dealt, so they must be jokers. With 40 places and 42
    // cards, these are the cards 40 and 41.
    for (size_t i = placesCount; i < cards.size(); ++i) {
        if (cards[i].cardType != CardType::Joker) {
            return fault("it has more cards than places");
        }
    }
    // Every place needs a card, or the deal would leave gaps in the stock or the stacks.
    if (placesCount > cards.size()) {
        return fault("it has more places than cards");
    }
    return std::nullopt;
}

}

// The places are shuffled, while the cards keep their order in allCards. One generator serves the
// places, the puzzle halves and the category pairs in turn, so an additional draw or a different
// order would change the deals of existing seeds.
std::optional<LevelFault> Shuffle(LevelDto& level, int32_t seed, uint8_t shuffleIterations, CategoryPairs categoryPairs) {
    if (auto fault = FindDealFault(level, categoryPairs)) {
        return fault;
    }
    EmbeddedRandom random(seed);
    std::vector<CardPlace> places = MakePlaces(level);
    Levels::Shuffle(places, random, shuffleIterations);

    // The next free position of each stack. The first card dealt to a stack of 3 gets position 0
    // at the bottom, and the third gets position 2 and becomes available.
    std::vector<int32_t> heights(level.layout.playStacksSize.size());
    auto& cards = level.layout.allCards;
    // There may be more cards than places. The remaining cards are jokers, which stay where they are.
    for (size_t i = 0; i < std::min(cards.size(), places.size()); ++i) {
        const CardPlace place = places[i];
        if (place.containerType == ContainerType::Stock) {
            PutInStock(cards[i], place.index);
        } else {
            PutOnPlayStack(cards[i], place.index, heights[place.index]++, level.layout.playStacksSize[place.index]);
        }
        // Keys and lockers belong to places of the former layout, so they must not travel with the
        // cards.
        cards[i].keyType = LockerType::None;
        cards[i].lockerType = LockerType::None;
        cards[i].keyCount = 0;
        cards[i].keysCollected = 0;
    }
    // The category pairs come last, so that no later swap breaks them up. Placing them may send
    // puzzle halves back to the stock, so the balance reached here can shift again.
    DistributePuzzleCards(level, random);
    if (categoryPairs == CategoryPairs::AtTheBottom) {
        PlaceCategoryPairsOnUniqueStacks(level, random);
    }
    return std::nullopt;
}

}
