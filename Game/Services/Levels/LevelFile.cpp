#include "Game/Services/Levels/LevelFile.h"

#include "Engine/Records/RecordJson.h"
#include "Game/Services/Texts/Blank.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD_MEMBERS(WordData, "Game.Common.Level.WordData", id, puzzleId, order, wordId, icon)
OUTSIDE_RECORD_MEMBERS(Category, "Game.Common.Level.Category", id, order, wordsRequired, categoryId, icon, wordsData)
OUTSIDE_RECORD_MEMBERS(CardColumn, "Game.Common.Level.CardColumn", cards)
// What is left out comes from the level map.
OUTSIDE_RECORD_MEMBERS_BUT((bundleHash, penalty, accuracy, paywallLevelSeed, lockersLevelSeed, lockerPattern, difficulty),
                           Level, "Game.Common.Level.Level", levelId, slotsDefault, slotsRewarded, movesLimit, isStableMoves,
                           isRandom, tutorialType, categories, stock, cardColumns, puzzleCards)

}

namespace Game::Services::Levels {

std::optional<Core::Levels::Level> ReadLevel(const Engine::Assets::BundleFile& bundle,
                                             const Engine::Crypto::JsonAesCbcHmacCrypto& guard) {
    const auto text = bundle.texts.find("level");
    if (text == bundle.texts.end() || Texts::IsBlank(text->second)) return {};
    return Engine::FromJson<Core::Levels::Level>(guard.DecryptJsonFromBase64(text->second));
}

}
