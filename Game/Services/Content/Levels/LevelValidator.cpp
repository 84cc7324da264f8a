#include "Game/Services/Content/Levels/LevelValidator.h"

#include <algorithm>
#include <map>
#include <set>

#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Levels {

using Core::Levels::Category;
using Core::Levels::Level;
using Core::Levels::WordData;

namespace {

struct IgnoringCase {
    bool operator()(const std::string& a, const std::string& b) const {
        return std::ranges::lexicographical_compare(a, b, {}, Texts::ToSmall, Texts::ToSmall);
    }
};

using Ids = std::vector<std::string>;
using IdSet = std::set<std::string, IgnoringCase>;
using Occurrences = std::map<std::string, int, IgnoringCase>;

class Examination {
public:
    explicit Examination(const Level& level) {
        if (level.movesLimit == 0) Add("MovesLimit cannot be 0 (use -1 for unlimited moves).");
        if (level.movesLimit > Core::Levels::LevelDataHandler::MaxMovesLimit) {
            Add("MovesLimit " + std::to_string(level.movesLimit) + " is above " +
                std::to_string(Core::Levels::LevelDataHandler::MaxMovesLimit) + ".");
        }
        CollectIds(level);
        CollectCards(level);
        const size_t ids = m_wordIds.size() + m_categoryIds.size();
        if (ids != m_cardIds.size()) {
            Add("Count mismatch: wordId + categoryId = " + std::to_string(ids) +
                ", but stock + cardColumns = " + std::to_string(m_cardIds.size()) + ".");
        }
        CheckUse();
    }

    std::vector<std::string> TakeErrors() { return std::move(m_errors); }

private:
    void Add(std::string error) { m_errors.push_back(std::move(error)); }

    void CollectIds(const Level& level) {
        for (size_t i = 0; i < level.categories.size(); ++i) {
            const Category& category = level.categories[i];
            if (category.categoryId.empty()) {
                Add("Category at index " + std::to_string(i) + " has null or empty CategoryId.");
            } else {
                m_categoryIds.push_back(category.categoryId);
            }
            for (size_t j = 0; j < category.wordsData.size(); ++j) {
                const WordData& word = category.wordsData[j];
                if (word.wordId.empty()) {
                    Add("WordData in category '" + category.categoryId + "' at index " + std::to_string(j) +
                        " has null or empty WordId.");
                } else {
                    m_wordIds.push_back(word.wordId);
                }
            }
        }
    }

    void CollectCards(const Level& level) {
        m_cardIds = level.stock;
        for (const auto& column : level.cardColumns) {
            m_cardIds.insert(m_cardIds.end(), column.cards.begin(), column.cards.end());
        }
    }

    void CheckUse() {
        const IdSet words =
            CollectDistinct(m_wordIds, [](const std::string& id) { return "Duplicate WordId '" + id + "' in categories."; });
        const IdSet categories =
            CollectDistinct(m_categoryIds, [](const std::string& id) { return "Duplicate CategoryId '" + id + "'."; });
        Occurrences occurrences;
        for (const std::string& id : m_cardIds) {
            if (!id.empty()) ++occurrences[id];
        }
        CheckOccurrences("WordId", m_wordIds, occurrences);
        CheckOccurrences("CategoryId", m_categoryIds, occurrences);
        for (const std::string& id : m_cardIds) {
            if (!words.contains(id) && !categories.contains(id)) {
                Add("CardId '" + id + "' is not used as WordId or CategoryId.");
            }
        }
    }

    template <class ToError>
    IdSet CollectDistinct(const Ids& ids, ToError toError) {
        IdSet distinct;
        for (const std::string& id : ids) {
            if (!distinct.insert(id).second) Add(toError(id));
        }
        return distinct;
    }

    void CheckOccurrences(const std::string& kind, const Ids& ids, const Occurrences& occurrences) {
        IdSet seen;
        for (const std::string& id : ids) {
            if (!seen.insert(id).second) continue;
            const auto found = occurrences.find(id);
            if (found == occurrences.end()) {
                Add(kind + " '" + id + "' does not appear in stock or cardColumns.");
            } else if (found->second != 1) {
                Add(kind + " '" + id + "' appears " + std::to_string(found->second) + " times in cards (expected 1).");
            }
        }
    }

    std::vector<std::string> m_errors;
    Ids m_wordIds;
    Ids m_categoryIds;
    Ids m_cardIds;
};

}

std::vector<std::string> Validate(const Level* level) {
    if (!level) return {"Level is null."};
    return Examination(*level).TakeErrors();
}

}
