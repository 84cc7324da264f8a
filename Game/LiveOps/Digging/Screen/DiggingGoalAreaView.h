#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::Digging::inline Screen {

using Services::Saves::DiggingPlacedHiddenObject;

// The picture of something that can be found, by its size.
std::string FindPicture(const DiggingPlacedHiddenObject& object);

// The shadow of something that is to be found, and the thing itself once it is.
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

// The box above the ground, with the shadows of all that lies there.
class DiggingGoalAreaView : public BaseView {
public:
    Signal<> Tapped;

    // What has no slot in the layout stands in a row.
    void Build(const std::vector<DiggingPlacedHiddenObject>& objects, const DiggingGoalLayoutEntry& layout);
    void Clear();
    void MarkObjectFound(size_t object);
    // Where a thing that was found flies to. Null if it has no shadow here.
    Object* Silhouette(size_t object) const;

    // "clear" and "fill" for what is in it, "leave" and "arrive" for the box itself.
    void Play(std::string_view clip) { m_animator->Play(clip); }

private:
    Control<Animator> m_animator{this, ""};
    Control<Button> m_button{this, "", Tapped};
    Control<Object> m_row{this, "Row"};
    Control<Object> m_slots{this, "Slots"};

    std::vector<DiggingGoalSilhouetteView*> m_silhouettes;
};

}
