#include "Game/LiveOps/Digging/Screen/DiggingFieldView.h"

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/LiveOps/Digging/Screen/DiggingGoalAreaView.h"
#include "Game/LiveOps/Digging/Screen/SandVariants.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::LiveOps::Digging::inline Screen {

using Services::Rewards::RewardType;

static std::string BonusPicture(const DiggingPlacedBonus& bonus) {
    switch (ResolveReward(bonus.subType.value_or("")).value_or(RewardType::None)) {
        case RewardType::Coins:
            return "coin";
        case RewardType::DiggingTokens:
            return "shovel";
        case RewardType::Hint:
            return "hint";
        case RewardType::Undo:
            return "undo";
        case RewardType::Joker:
            return "joker";
        case RewardType::Hammer:
            return "hammer";
        case RewardType::Magnet:
            return "magnet";
        case RewardType::InfiniteLives:
            return "heart";
        default:
            return "gift";
    }
}

void DiggingCellView::Setup(DiggingCellKind kind, int32_t durability, int32_t variant) {
    m_cover->SetSprite(kind == DiggingCellKind::Unbreakable ? "stone-dark"
                       : durability > 2                     ? "stone"
                       : durability == 2                    ? "stone-cracked"
                                                            : "sand-" + std::to_string(variant + 1));
}

void DiggingFieldView::Build(const DiggingStageState& state) {
    constexpr int32_t Looks = 3;
    m_columns = state.width;
    m_variants = ComputeVariantIndices(state, Looks);
    m_cellSize = m_covers->Get<Engine::Area>()->size.x / static_cast<float>(state.width);

    for (const auto& mole : state.moles) {
        const int32_t x = mole.cellIndex % m_columns, y = mole.cellIndex / m_columns;
        Place(AddPicture(*m_buried, "mole-hole"), x, y);
        auto& picture = AddPicture(*m_buried, "mole", "LiveOps/Digging/Mole");
        Place(picture, x, y);
        picture.SetActive(!mole.isTriggered);
        m_moles.emplace_back(picture);
    }
    for (const auto& object : state.hiddenObjects) {
        auto& gem = m_gems.emplace_back();
        if (object.isFound) continue;
        gem = AddPicture(*m_buried, FindPicture(object));
        Place(*gem, object.originX, object.originY, object.shapeWidth, object.shapeHeight, 0.86f);
    }
    for (const auto& bonus : state.bonuses) {
        auto& picture = m_bonuses.emplace_back();
        if (bonus.isCollected) continue;
        picture = AddPicture(*m_buried, BonusPicture(bonus), "LiveOps/Digging/Bonus");
        Place(*picture, bonus.cellIndex % m_columns, bonus.cellIndex / m_columns, 1, 1, 0.7f);
    }
    for (int32_t y = 0; y < state.height; ++y) {
        for (int32_t x = 0; x < state.width; ++x) {
            const auto index = state.Index(x, y);
            Place(AddPicture(*m_tiles, (x + y) % 2 == 0 ? "dirt-1" : "dirt-2"), x, y);
            auto& cell = *m_cells.emplace_back(&Add<DiggingCellView>(*m_covers, "LiveOps/Digging/Cell"));
            Place(cell.Owner(), x, y);
            m_kinds.push_back(static_cast<DiggingCellKind>(state.cellKinds[index]));
            cell.Setup(m_kinds.back(), state.cellDurability[index], m_variants[index]);
            if (state.cellOpened[index]) cell.ShowOpened();
            On(cell.Tapped, [this, x, y, number = static_cast<int32_t>(index)] {
                if (!m_only || m_only == number) CellTapped.Fire(x, y);
            });
        }
    }
}

void DiggingFieldView::Place(Object& object, int32_t x, int32_t y, int32_t columns, int32_t rows, float scale) const {
    auto& area = *object.Get<Engine::Area>();
    const Engine::Vector2 size = Engine::Vector2(static_cast<float>(columns), static_cast<float>(rows)) * m_cellSize;
    area.anchor = {{0, 1}, {0, 1}};
    area.offset = {static_cast<float>(x) * m_cellSize + size.x / 2, -static_cast<float>(y) * m_cellSize - size.y / 2};
    area.size = size * scale;
}

Object& DiggingFieldView::AddPicture(Object& layer, const std::string& sprite, const char* address) {
    return Add<BaseView>(layer, address, {{"sprite", sprite}}).Owner();
}

Object* DiggingFieldView::Take(Pictures& pictures, size_t index) {
    return index < pictures.size() ? std::exchange(pictures[index], {}).Get() : nullptr;
}

void DiggingFieldView::SetCellDamaged(int32_t cell, int32_t durability) {
    const auto index = static_cast<size_t>(cell);
    Cell(cell).Setup(m_kinds.at(index), durability, m_variants.at(index));
    Cell(cell).Damage();
}

bool DiggingFieldView::PlayMole(size_t mole) {
    if (mole >= m_moles.size() || !m_moles[mole]) return false;
    m_moles[mole]->Get<Animator>()->Play("jump");
    return true;
}

void DiggingFieldView::ShowOnly(int32_t cell, std::span<const int32_t> others) {
    m_only = cell;
    m_frameShade->SetActive(true);
    for (int32_t i = 0; i < std::ssize(m_cells); ++i) {
        Cell(i).SetShaded(i != cell && std::ranges::find(others, i) == others.end());
    }
}

void DiggingFieldView::ShowAll() {
    m_only.reset();
    m_frameShade->SetActive(false);
    for (auto* cell : m_cells) cell->SetShaded(false);
}

}
