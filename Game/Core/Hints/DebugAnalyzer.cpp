/*
 * Writes diagnostics about simulated moves to the log: a readable dump of a move tree, and a
 * comparison of the world before a move with the world after its undo. The dump walks the tree
 * recursively, builds one text and logs it in pieces. For the comparison, CaptureSnapshot is
 * called before the move. After the undo, VerifyRoundTrip takes a second snapshot, logs an error
 * for each difference it finds and returns their number. Worlds and trees are only read.
 */
#include "Game/Core/Hints/DebugAnalyzer.h"

#include <algorithm>

namespace Game::Core::inline Hints::DebugAnalyzer {

// The cast lets enum values, which std::to_string does not accept when they are scoped, share one
// path with integers.
template <typename T>
static std::string Number(T value) {
    return std::to_string(static_cast<int>(value));
}

// A card whose id is empty is shown by its index, for example "#7".
static std::string CardName(const LogicWorld& world, CardHandle cardID) {
    const std::string& id = world.cardMap.IdOf(cardID);
    return id.empty() ? "#" + std::to_string(cardID.index) : id;
}

// ---- The tree of moves

static const char* GetMoveTypeDescription(const MoveData& move) {
    switch (move.moveType) {
        case MoveType::PlaceToPlayStack:
            return "Размещение карты";
        case MoveType::PlaceToHome:
            return "Размещение карты в дом";
        case MoveType::StockCard:
            return "Карта из стока";
        case MoveType::RestoreStock:
            return "Восстановление стока";
    }
    return "Неизвестный ход";
}

static std::string DescribeContainer(const LogicWorld& world, ContainerHandle containerID) {
    // Indexed by the numeric value of ContainerType, so the names must keep the order of that
    // enum, and a new container type needs a name here.
    static constexpr const char* names[] = {"Stock", "Waste", "PlayStack", "Home"};
    const ContainerEntity& container = world.containerEntities[containerID];
    return Format("{0} - {1}", {names[static_cast<int>(container.containerType)], Number(container.containerIdx)});
}

static std::string DescribeMove(const MoveData& move, const std::string& worth, const LogicWorld& world) {
    return Format("{0} | {1} | Карта: {2} {3} | {4} → {5}",
                  {GetMoveTypeDescription(move), worth, CardName(world, move.cardID), std::to_string(move.cardID.index),
                   DescribeContainer(world, move.sourceContainerID), DescribeContainer(world, move.targetContainerID)});
}

std::string FormatMoveData(const MoveData& move, const LogicWorld& world) {
    return DescribeMove(move, Format("Приоритет {0}", {std::to_string(move.weight)}), world);
}

std::string FormatMoveData(const MoveData& move, uint16_t nodeDepth, const LogicWorld& world) {
    // The root made by ActionsTreeController holds an empty move, so its card and containers must
    // not be looked up.
    if (nodeDepth == 0) {
        return Format("Корень | Глубина: {0}", {"0"});
    }
    // After a hint, the weight of the root's children is the final hint score, not the raw score
    // of the search.
    return DescribeMove(move, Format("Глубина: {0} | Вес: {1}", {std::to_string(nodeDepth), std::to_string(move.weight)}),
                        world);
}

static void PrintMoveNode(const TreeArray<MoveData>& tree, TreeArray<MoveData>::Index index, bool isLast, int depth,
                          const LogicWorld& world, std::string& text) {
    const auto& node = tree[index];
    // `depth` serves only for the indentation and must be at least 1: 1 gives no spaces, 3 gives
    // four. A value of 0 would turn into a huge length. The depth in the text comes from the node
    // itself.
    text.append(2 * (depth - 1), ' ');
    text += isLast ? "└─ " : "├─ ";
    text += FormatMoveData(node.data, node.depth, world) + "\n";
    for (uint16_t i = 0; i < node.subNodes.amount; ++i) {
        PrintMoveNode(tree, node.subNodes[i], i + 1 == node.subNodes.amount, depth + 1, world, text);
    }
}

// Splits the text into several log entries, because a device's log can cut off long ones.
static void LogInPieces(std::string_view text, const Log& log) {
    constexpr size_t pieceLength = 15000;
    // The pieces are collected first because every heading states their total number. They are
    // views into `text`, so nothing is copied until they are logged.
    std::vector<std::string_view> pieces;
    while (!text.empty()) {
        size_t length = std::min(pieceLength, text.size());
        // In UTF-8, every byte of a letter after its first has the form 10xxxxxx. If the byte at
        // 15000 is the second byte of a Cyrillic letter, the piece ends at 14999 and the whole
        // letter moves to the next piece. The end of the text is never inside a letter.
        const auto isInsideLetter = [&text](size_t i) { return i < text.size() && (text[i] & 0xC0) == 0x80; };
        while (isInsideLetter(length)) {
            --length;
        }
        pieces.push_back(text.substr(0, length));
        text.remove_prefix(length);
    }
    for (size_t i = 0; i < pieces.size(); ++i) {
        log.Write(LogLevel::Debug, Format("<color=cyan>[Дерево часть {0}/{1}]</color>\n{2}",
                                          {std::to_string(i + 1), std::to_string(pieces.size()), std::string(pieces[i])}));
    }
}

void AnalyzeSimulationResults(const TreeArray<MoveData>& moveTree, const LogicWorld& logicWorld) {
    const auto roots = moveTree.RootNodes();
    // The tree of ActionsTreeController has no root until the first hint is requested.
    if (roots.IsEmpty()) {
        logicWorld.log.Write(LogLevel::Critical, "[ActionsTreeController] Нет результатов симуляции для анализа");
        return;
    }
    std::string text = "===== ДЕРЕВО ХОДОВ СИМУЛЯЦИИ =====\n";
    text += Format("Корневых узлов: {0}\n", {std::to_string(roots.amount)});
    for (uint16_t i = 0; i < roots.amount; ++i) {
        text += Format("\nКорневой узел #{0}:\n", {std::to_string(i + 1)});
        PrintMoveNode(moveTree, roots[i], false, 1, logicWorld, text);
    }
    text += "\n===== КОНЕЦ ДЕРЕВА =====\n";
    LogInPieces(text, logicWorld.log);
}

// ---- Checking that an undo restores everything

WorldSnapshot CaptureSnapshot(const LogicWorld& world) {
    // The cards are copied, so later moves do not change the snapshot. `move` keeps its default
    // value here, but the reports read it, so it has to be set before VerifyRoundTrip is called.
    WorldSnapshot snapshot{.cards = {world.cardEntities.begin(), world.cardEntities.end()}};
    for (const ContainerEntity& container : world.containerEntities) {
        snapshot.containerCards.push_back(container.cardList);
    }
    for (const KeyEntity& key : world.keyEntities) {
        snapshot.keyTypes.push_back(key.keyType);
    }
    for (const LockerEntity& locker : world.lockerEntities) {
        // Both lists have one entry per locker in the same order, so a position in them identifies
        // the locker.
        snapshot.lockerTypes.push_back(locker.lockerType);
        snapshot.lockerKeysCollected.push_back(locker.keysCollected);
    }
    return snapshot;
}

namespace {

// Compares one snapshot with the present world, which is captured in the constructor. The undo
// must therefore be complete before an object is created. The earlier snapshot is held by
// reference and has to outlive the object.
class RoundTripCheck {
public:
    RoundTripCheck(const LogicWorld& logicWorld, const WorldSnapshot& snapshot)
        : m_world(logicWorld), m_before(snapshot), m_after(CaptureSnapshot(logicWorld)) {}

    int Run() {
        CheckCards();
        CheckContainers();
        CheckValues(m_before.keyTypes, m_after.keyTypes, "key", "KeyType");
        CheckValues(m_before.lockerTypes, m_after.lockerTypes, "locker", "LockerType");
        CheckValues(m_before.lockerKeysCollected, m_after.lockerKeysCollected, "locker", "KeysCollected");
        return m_differences;
    }

private:
    void CheckCards() {
        for (uint16_t i = 0; i < m_before.cards.size(); ++i) {
            // Compares one field of one card, picked by `valueOf`. A card with two wrong fields
            // gives two reports. at() throws if the world now has fewer cards than before.
            const auto check = [this, i](const char* field, auto valueOf) {
                const std::string before = Number(valueOf(m_before.cards[i]));
                const std::string after = Number(valueOf(m_after.cards.at(i)));
                if (before != after) {
                    LogCardDesync({i}, field, before, after);
                }
            };
            check("LogicalState", [](const CardEntity& card) { return card.logicalState; });
            check("ContainerID", [](const CardEntity& card) { return card.containerID.index; });
            check("PositionInContainer", [](const CardEntity& card) { return card.positionInContainer; });
            check("ContainerType", [](const CardEntity& card) { return card.containerType; });
            check("CardType", [](const CardEntity& card) { return card.cardType; });
            check("PuzzleID", [](const CardEntity& card) { return card.puzzleID; });
            check("CategoryCardID", [](const CardEntity& card) { return card.categoryCardID.index; });
            check("Order", [](const CardEntity& card) { return card.order; });
        }
    }

    void LogCardDesync(CardHandle cardID, const char* field, const std::string& before, const std::string& after) {
        const MoveData& move = m_before.move;
        // The card may have ended up outside the two containers of the move, so its own containers
        // before and after are listed too. GeometryFor drops repeats.
        const ContainerHandle containers[] = {move.sourceContainerID, move.targetContainerID,
                                              m_before.cards[cardID.index].containerID,
                                              m_after.cards[cardID.index].containerID};
        Report(Format("[SimDesync] Execute+Undo of {0} did NOT restore card #{1} ({2}).\n",
                      {MoveName(), std::to_string(cardID.index), CardName(m_world, cardID)}) +
               Format("    moved card={0} src={1} dst={2}\n",
                      {CardName(m_world, move.cardID), std::to_string(move.sourceContainerID.index),
                       std::to_string(move.targetContainerID.index)}) +
               Format("    {0}: before={1} | after={2}\n", {field, before, after}) + "  (J)=joker; #idx:flags" +
               GeometryFor(containers));
    }

    void CheckContainers() {
        const size_t before = m_before.containerCards.size();
        const size_t after = m_after.containerCards.size();
        if (before != after) {
            Report(Format("[SimDesync] Move {0} (moved {1}): container count ", {MoveName(), MovedCard()}) +
                   Format("{0} -> {1} after execute+undo.", {std::to_string(before), std::to_string(after)}));
        }
        // After a change in the number of containers, those that exist in both snapshots are still
        // compared.
        for (uint16_t i = 0; i < std::min(before, after); ++i) {
            CheckContainer({i});
        }
    }

    void CheckContainer(ContainerHandle containerID) {
        const auto& before = m_before.containerCards[containerID.index];
        const auto& after = m_after.containerCards[containerID.index];
        const ContainerHandle containers[] = {containerID, m_before.move.sourceContainerID, m_before.move.targetContainerID};
        const auto report = [&](const char* what, const std::string& change) {
            Report(Format("[SimDesync] Move {0} (moved {1}): container #{2} {3} ",
                          {MoveName(), MovedCard(), std::to_string(containerID.index), what}) +
                   change + "\n" + DumpLists(before, after) + "\n  (J)=joker; #idx:flags" + GeometryFor(containers));
        };
        if (before.size() != after.size()) {
            report("count",
                   Format("{0} -> {1} after execute+undo.", {std::to_string(before.size()), std::to_string(after.size())}));
        }
        // Reports every position that differs. If [5, 7, 9] becomes [5, 9, 7], positions 1 and 2
        // are reported. If [5, 7] becomes [7], the count is reported and then position 0.
        for (size_t i = 0; i < std::min(before.size(), after.size()); ++i) {
            if (before[i] != after[i]) {
                report("order", Format("changed at position {0}.", {std::to_string(i)}));
            }
        }
    }

    // Compares two parallel lists, where the position is the number of the key or locker. `record`
    // and `field` only provide the words for the report.
    template <typename T>
    void CheckValues(const std::vector<T>& before, const std::vector<T>& after, const char* record, const char* field) {
        for (size_t i = 0; i < std::min(before.size(), after.size()); ++i) {
            if (before[i] != after[i]) {
                Report(Format("[SimDesync] Move {0} (moved {1}): {2} #{3} {4} ",
                              {MoveName(), MovedCard(), record, std::to_string(i), field}) +
                       Format("{0} -> {1} not restored.", {Number(before[i]), Number(after[i])}));
            }
        }
    }

    // All differences pass through here, which keeps the returned count equal to the number of
    // logged errors.
    void Report(const std::string& text) {
        m_world.log.Error(text);
        ++m_differences;
    }

    std::string MoveName() const {
        // The order must match the numeric values of MoveType.
        static constexpr const char* names[] = {"PlaceToPlayStack", "PlaceToHome", "StockCard", "RestoreStock"};
        return names[static_cast<int>(m_before.move.moveType)];
    }
    std::string MovedCard() const { return CardName(m_world, m_before.move.cardID); }

    // Lists the cards of `containers` before the move and after its undo.
    std::string GeometryFor(std::span<const ContainerHandle> containers) const {
        std::string text;
        for (size_t i = 0; i < containers.size(); ++i) {
            const uint16_t index = containers[i].index;
            // True if the same container occurs earlier in the list. For containers 4, 4, 2 and 6,
            // the second 4 is skipped.
            const bool isRepeated =
                std::find(containers.begin(), containers.begin() + i, containers[i]) != containers.begin() + i;
            // A handle whose index lies outside the snapshot has no cards to list.
            if (isRepeated || index >= m_before.containerCards.size()) {
                continue;
            }
            text += Format("\n  container #{0}:\n    before: ", {std::to_string(index)}) + ListCards(m_before, index);
            // A container that no longer exists gets only its "before" line.
            if (index < m_after.containerCards.size()) {
                text += "\n    after:  " + ListCards(m_after, index);
            }
        }
        return text;
    }

    std::string ListCards(const WorldSnapshot& snapshot, uint16_t container) const {
        return Join(snapshot.containerCards[container], [&](CardHandle cardID) {
            // A list may name a card that the snapshot does not contain. It is then printed with
            // state 0 and without the joker mark. A joker with index 12 and state 3 ends in
            // "(J)#12:3".
            const bool isKnown = cardID.index < snapshot.cards.size();
            return Format("{0}{1}#{2}:{3}",
                          {CardName(m_world, cardID), isKnown && snapshot.cards[cardID.index].IsJoker() ? "(J)" : "",
                           std::to_string(cardID.index), isKnown ? Number(snapshot.cards[cardID.index].logicalState) : "0"});
        });
    }

    static std::string DumpLists(const std::vector<CardHandle>& before, const std::vector<CardHandle>& after) {
        const auto index = [](CardHandle cardID) { return std::to_string(cardID.index); };
        return "    before: " + Join(before, index) + "\n    after:  " + Join(after, index);
    }

    // `describe` must return a std::string, because its result is appended to a plain character
    // pointer. An empty list gives "[]".
    template <typename Describe>
    static std::string Join(const std::vector<CardHandle>& cards, Describe describe) {
        std::string text = "[";
        for (size_t i = 0; i < cards.size(); ++i) {
            text += (i > 0 ? ", " : "") + describe(cards[i]);
        }
        return text + "]";
    }

    const LogicWorld& m_world;
    const WorldSnapshot& m_before;
    const WorldSnapshot m_after;
    int m_differences = 0;
};

}

// Call after the move has been executed and undone, with a snapshot of the same world taken before
// it. A result of 0 means that none of the compared values differ.
int VerifyRoundTrip(const LogicWorld& logicWorld, const WorldSnapshot& before) {
    return RoundTripCheck(logicWorld, before).Run();
}

}
