#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Game/OldTown/Gallery/MetaGalleryScrollerController.h"

namespace Game::OldTown {

// A bar beside the rows of the gallery that is filled up to the player's XP.
class MetaSliderComponent : public Engine::AreaPart {
public:
    explicit MetaSliderComponent(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Area> fill;
    Engine::Reference<Engine::Area> mark;
    Engine::Reference<Label> valueText;
    RECORD(MetaSliderComponent);

    // Normalized values are 0 at the bottom and 1 at the top.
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

// Keeps a short list at the bottom of this area. `place` contains the list, and `content` its rows. The pivot of
// `place` must be at its bottom.
class StandsAtFoot : public Engine::AreaPart, public Engine::IResized {
public:
    Engine::Reference<Engine::Area> place;
    Engine::Reference<Engine::Area> content;
    RECORD(StandsAtFoot);

    void OnResized() override;
};

// Makes its area as high as the content of a scroll view, and moves it when the content scrolls.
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
