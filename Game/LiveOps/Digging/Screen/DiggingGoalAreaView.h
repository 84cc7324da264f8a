#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::Digging::inline Screen {

using Services::Saves::DiggingPlacedHiddenObject;

// Returns the name of the object's picture.
std::string FindPicture(const DiggingPlacedHiddenObject& object);

class DiggingGoalSilhouetteView : public BaseView {
public:
    void Bind(const DiggingPlacedHiddenObject& object);
    void ApplySlot(const DiggingGoalSlot& slot);
    void MarkFound() { m_animator->Play("found"); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Image> m_shadow{this, "Shadow"};
    Control<Image> m_found{this, "Found"};
};

// The box above the ground with the silhouettes of all hidden objects.
class DiggingGoalAreaView : public BaseView {
public:
    Signal<> Tapped;

    // Objects without a slot in the layout are placed in a row.
    void Build(const std::vector<DiggingPlacedHiddenObject>& objects, const DiggingGoalLayoutEntry& layout);
    void Clear();
    void MarkObjectFound(size_t object);
    // Null if the object has no silhouette.
    Object* Silhouette(size_t object) const;

    // The clips "clear" and "fill" animate the silhouettes. "leave" and "arrive" animate the box.
    void Play(std::string_view clip) { m_animator->Play(clip); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "", Tapped};
    Control<Object> m_row{this, "Row"};
    Control<Object> m_slots{this, "Slots"};

    std::vector<DiggingGoalSilhouetteView*> m_silhouettes;
};

}
