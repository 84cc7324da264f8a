#pragma once

#include "Engine/Interface/Canvas.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageBuilder.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::Digging::inline Screen {

class DiggingCellView : public BaseView {
public:
    Signal<> Tapped;

    // `durability` is the number of taps until the cell opens.
    void Setup(DiggingCellKind kind, int32_t durability, int32_t variant);
    void ShowOpened() { m_animator->Play("opened"); }
    void Open() { m_animator->Play("open"); }
    void Damage() { m_animator->Play("damage"); }
    void Shake() { m_animator->Play("shake"); }
    void SetShaded(bool isShaded) { m_shade->SetActive(isShaded); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "", Tapped};
    Control<Image> m_cover{this, "Top"};
    Control<Object> m_shade{this, "Shade"};
};

// The ground of a stage: the hidden objects, and the sand above them. Each stage has its own view.
class DiggingFieldView : public BaseView {
public:
    Signal<int32_t, int32_t> CellTapped;

    void Build(const DiggingStageState& state);
    void SetCellOpened(int32_t cell) { Cell(cell).Open(); }
    void SetCellDamaged(int32_t cell, int32_t durability);
    void ShakeCell(int32_t cell) { Cell(cell).Shake(); }
    Object& CellObject(int32_t cell) { return Cell(cell).Owner(); }
    void SetInteractable(bool isInteractable) { m_group->interactable = isInteractable; }

    // Returns the picture of a hidden object or bonus for the caller to animate. Null if it was returned before.
    Object* TakeBuriedGem(size_t object) { return Take(m_gems, object); }
    Object* TakeBuriedBonus(size_t bonus) { return Take(m_bonuses, bonus); }
    // Returns false if there is no such mole.
    bool PlayMole(size_t mole);

    // For tutorials: the player can only tap `cell`, and all cells except `cell` and `others` are darkened. ShowAll
    // ends this.
    void ShowOnly(int32_t cell, std::span<const int32_t> others);
    void ShowAll();

    enum class Arrival : uint8_t { First, Next };
    void Arrive(Arrival arrival) { m_animator->Play(arrival == Arrival::First ? "enter" : "arrive"); }
    Task<> LeaveAsync() { co_await m_animator->PlayToEnd("leave"); }

private:
    using Pictures = std::vector<Engine::Handle<Object>>;

    DiggingCellView& Cell(int32_t cell) { return *m_cells.at(static_cast<size_t>(cell)); }
    void Place(Object& object, int32_t x, int32_t y, int32_t columns = 1, int32_t rows = 1, float scale = 1) const;
    Object& AddPicture(Object& layer, const std::string& sprite, const char* address = "LiveOps/Digging/Buried");
    static Object* Take(Pictures& pictures, size_t index);

    Control<Animator> m_animator{this, ""};
    Control<Engine::CanvasGroup> m_group{this, ""};
    Control<Object> m_frameShade{this, "FrameShade"};
    Control<Object> m_tiles{this, "Tiles"};
    Control<Object> m_buried{this, "Buried"};
    Control<Object> m_covers{this, "Covers"};

    float m_cellSize = 0;
    int32_t m_columns = 1;
    std::optional<int32_t> m_only;
    std::vector<int32_t> m_variants;
    std::vector<DiggingCellKind> m_kinds;
    std::vector<DiggingCellView*> m_cells;
    Pictures m_gems;
    Pictures m_bonuses;
    Pictures m_moles;
};

}
