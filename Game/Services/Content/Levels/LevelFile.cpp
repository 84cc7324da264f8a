#include "Game/Services/Content/Levels/LevelFile.h"

#include <sstream>

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD_MEMBERS(WordData, "Game.Common.Level.WordData", id, puzzleId, order, wordId, icon)
OUTSIDE_RECORD_MEMBERS(Category, "Game.Common.Level.Category", id, order, wordsRequired, categoryId, icon, wordsData)
OUTSIDE_RECORD_MEMBERS(CardColumn, "Game.Common.Level.CardColumn", cards)
// The members in brackets are not part of the level file.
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

void AddPictures(Engine::Assets::SpriteStore& pictures, Engine::Assets::BundleFile bundle,
                 const std::filesystem::path& shared) {
    pictures.Add(std::move(bundle.pictures));
    std::istringstream names(bundle.texts["pictures"]);
    for (std::string name; std::getline(names, name);) {
        // The bundle may come from a server. This check rejects names that lead to files outside the `shared` folder.
        if (name.find_first_not_of("0123456789abcdef") != name.npos)
            throw std::runtime_error("invalid name of a picture: " + name);
        const auto file = shared / (name + ".atlas");
        const std::string bytes = Engine::Files::Read(file).value_or("");
        std::string problem;
        auto picture = Engine::Assets::AtlasFile::Read(std::as_bytes(std::span(bytes)), problem);
        if (!picture) throw std::runtime_error(file.string() + ": " + problem);
        pictures.Add(*std::move(picture));
    }
}

}
