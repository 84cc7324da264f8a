#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Game/OldTown/Gallery/MetaGalleryScrollerController.h"

namespace Game::OldTown {

// How much XP the player has, beside the rows that need it: a bar, and on its end a mark with the number.
class MetaSliderComponent : public Engine::AreaPart {
public:
    explicit MetaSliderComponent(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Area> fill;
    Engine::Reference<Engine::Area> mark;
    Engine::Reference<Label> valueText;
    RECORD(MetaSliderComponent);

    // Values go from 0 at the foot to 1 at the top.
    void Setup(const MetaGalleryScrollerConfig& config, float normalizedValue, int32_t currentXp);
    void UpdateSliderValueInstantly(float normalizedValue, int32_t currentXp);
    Task<> UpdateSliderValueAsync(float normalizedValue, int32_t currentXp, CancellationToken token);

private:
    void Show(float value, int32_t xp);

    Engine::Tweens& m_tweens;
    Engine::Handle<const MetaGalleryScrollerConfig> m_config;
    float m_value = 0;
    int32_t m_displayedXp = 0;
    Engine::Tween m_moving;
};

// Has a list that is shorter than this area stand at the foot of it, where the longer ones begin as well.
class StandsAtFoot : public Engine::AreaPart, public Engine::IResized {
public:
    Engine::Reference<Engine::Area> place;
    Engine::Reference<Engine::Area> content;
    RECORD(StandsAtFoot);

    void OnResized() override;
};

// Is as long as what scrolls, and moves with it, though it stands before or behind it.
class MetaTrackScrollPositionComponent : public Engine::AreaPart {
public:
    Engine::Reference<ScrollView> view;
    RECORD(MetaTrackScrollPositionComponent);

    void Initialize();

private:
    void UpdatePosition();
    Engine::Subscription m_moved;
};

}
